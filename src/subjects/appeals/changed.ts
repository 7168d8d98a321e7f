declare module '@/phone/events' {
  interface Events {
    /** An appeal was sent, maybe by a page that was left meanwhile. */
    appealSent: void
  }
}
export {}
