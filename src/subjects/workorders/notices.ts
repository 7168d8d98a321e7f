/** Notices of progress, made ready for the page: the newest step first. */
import type { WorkOrderNotice, WorkOrderNoticeContent } from './api'
import { readTime, spaced } from '@/wire/times'

const units: Record<string, number> = { second: 1000, minute: 60_000, hour: 3_600_000, day: 86_400_000 }
/** Whole units from one time to another, the one that has begun included. */
export const twoTimeInterval = (start: string, end: string, unit: string) =>
  Math.trunc((readTime(end) - readTime(start)) / (units[unit.toLowerCase()] ?? 1)) + 1

/** `type` 1 marks a payment. */
interface ProgressEntry {
  time: string
  news: string
  type: 0 | 1
}
export interface ProgressNotice extends Omit<WorkOrderNotice, 'content'> {
  /** Absent when it can't be read. */
  content?: Omit<WorkOrderNoticeContent, 'news'> & { news: ProgressEntry[] }
  /** Hours since the car came. */
  taskTime: number
}
export const handleArr = (records: WorkOrderNotice[]) =>
  records.map(({ content: text, ...notice }): ProgressNotice => {
    const ready = { ...notice, sendTime: spaced(notice.sendTime) }
    try {
      const content = JSON.parse(text) as WorkOrderNoticeContent
      const news = content.news
        .map(({ time, news }): ProgressEntry => ({ time: spaced(time), news, type: news.includes('付款') ? 1 : 0 }))
        .reverse()
      const taskTime = twoTimeInterval(news.at(-1)!.time, news[0]!.time, 'hour')
      return { ...ready, content: { ...content, news }, taskTime }
    } catch {
      return { ...ready, taskTime: 0 }
    }
  })
