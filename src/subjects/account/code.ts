import type { Reply } from '@/wire/ask'

/** How a page asks for an SMS code. */
export interface CodeAsk {
  phone?: string
  /** In place of a code for that phone. */
  send?: () => Promise<Reply<string | null>>
  /** Checks the number before anything is sent. */
  ready?: () => boolean
  waiting?: string
  /** Said once it is sent; without it, what the server says. */
  done?: string
  /** Shown meanwhile, with the seconds left in place of the "x". */
  counting?: string
  /** The button's words once the next one can be asked for. */
  again?: string
  /** Said to a tap that comes too early; without it the button rests. */
  early?: string
}
