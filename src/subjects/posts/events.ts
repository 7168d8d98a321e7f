/** What pages tell each other of posts. */
import { emit } from '@/phone/events'

declare module '@/phone/events' {
  interface Events {
    /** A post, a question or a circle has come or gone: lists read theirs anew. */
    squareUpdate: { state: 1; msg: string }
    /** The reader doesn't want to see a post: lists take it out. Type 1 is a topic, 2 an article. */
    uninterested: { msg: string; id: string; type: 1 | 2 }
  }
}

export const tellSquare = () => emit('squareUpdate', { state: 1, msg: '页面更新' })
export const hidePost = (id: string, type: 1 | 2) => emit('uninterested', { msg: '不感兴趣/内容质量差', id, type })
