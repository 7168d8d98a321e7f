import { distanceText } from '@/subjects/shops/api'

/** "860m" or "1.23km"; nothing where the distance isn't known. */
export const distanceOf = ({ distance }: { distance?: number | string | null }, text = distanceText) =>
  distance ? text(distance) : ''
