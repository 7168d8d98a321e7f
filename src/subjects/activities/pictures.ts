import type { CenterService } from './api'
import { split } from '@/wire/split'

/** What stands for a service; packages carry other pictures. */
export const pictureOf = (service: CenterService) => {
  const { topImage, detailsImage, image }: Partial<Record<'topImage' | 'detailsImage' | 'image', string>> = service
  return split(topImage)[0] ?? split(detailsImage)[0] ?? split(image)[0]
}
