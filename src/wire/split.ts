/** The texts of a comma-joined field; none for an empty or missing one. */
export const split = (joined: string | null | undefined) => (joined ? joined.split(',') : [])
