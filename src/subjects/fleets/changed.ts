declare module '@/phone/events' {
  interface Events {
    /** A company's car was added or changed, maybe by a page that was left meanwhile. */
    fleetChanged: void
  }
}
export {}
