declare module '@/phone/events' {
  interface Events {
    /** A question was put to the shops, maybe by a page that was left meanwhile. */
    shopsAsked: void
  }
}
export {}
