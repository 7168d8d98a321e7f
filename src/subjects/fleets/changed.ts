declare module '@/phone/events' {
  interface Events {
    /** A company's car was added or changed, maybe by a page that was left meanwhile. */
    fleetChanged: void
    /** A member of the staff was removed, or looks after other cars now. */
    staffChanged: void
  }
}
export {}
