/** The place that all lists of shops, services and posts refer to. */
import { stored } from '../phone/storage'

export const thiscity = stored('thiscity', '')
/** GCJ-02. */
export const latitude = stored<number | string>('latitude', '')
export const longitude = stored<number | string>('longitude', '')
