import { ref } from 'vue'

/** The mark on the messages tab: a count, "new" or nothing. */
export const tabBadge = ref('')
