import { stored } from '@/phone/storage'

/** The code that was drawn last, as a picture. */
export const fenxiang = stored('fenxiang', '')

/** A picture with its place on the poster: left, top, width and height. */
export type ImageBody = [picture: string, x: number, y: number, width: number, height: number]
