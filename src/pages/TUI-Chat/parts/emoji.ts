/** Emoji travel as texts; each side shows its own pictures for them. */
import type { Component } from 'vue'
import smile from '~icons/fluent-emoji-flat/smiling-face-with-smiling-eyes'
import beam from '~icons/fluent-emoji-flat/beaming-face-with-smiling-eyes'
import laugh from '~icons/fluent-emoji-flat/face-with-tears-of-joy'
import wink from '~icons/fluent-emoji-flat/winking-face'
import love from '~icons/fluent-emoji-flat/smiling-face-with-heart-eyes'
import kiss from '~icons/fluent-emoji-flat/face-blowing-a-kiss'
import cool from '~icons/fluent-emoji-flat/smiling-face-with-sunglasses'
import think from '~icons/fluent-emoji-flat/thinking-face'
import sweat from '~icons/fluent-emoji-flat/grinning-face-with-sweat'
import facepalm from '~icons/fluent-emoji-flat/person-facepalming'
import eyes from '~icons/fluent-emoji-flat/face-with-rolling-eyes'
import surprise from '~icons/fluent-emoji-flat/face-with-open-mouth'
import shy from '~icons/fluent-emoji-flat/flushed-face'
import cry from '~icons/fluent-emoji-flat/loudly-crying-face'
import angry from '~icons/fluent-emoji-flat/angry-face'
import sleep from '~icons/fluent-emoji-flat/sleeping-face'
import good from '~icons/fluent-emoji-flat/thumbs-up'
import bad from '~icons/fluent-emoji-flat/thumbs-down'
import ok from '~icons/fluent-emoji-flat/ok-hand'
import shake from '~icons/fluent-emoji-flat/handshake'
import clap from '~icons/fluent-emoji-flat/clapping-hands'
import thanks from '~icons/fluent-emoji-flat/folded-hands'
import wave from '~icons/fluent-emoji-flat/waving-hand'
import heart from '~icons/fluent-emoji-flat/red-heart'
import rose from '~icons/fluent-emoji-flat/rose'
import party from '~icons/fluent-emoji-flat/party-popper'
import beer from '~icons/fluent-emoji-flat/clinking-beer-mugs'
import car from '~icons/fluent-emoji-flat/automobile'
import fuel from '~icons/fluent-emoji-flat/fuel-pump'
import wrench from '~icons/fluent-emoji-flat/wrench'
import sun from '~icons/fluent-emoji-flat/sun'
import rain from '~icons/fluent-emoji-flat/cloud-with-rain'

/**
 * Each key is the exact text that stands for the picture inside a message, so a changed key leaves
 * messages that hold the old one with plain text. The pattern below is built from these keys and
 * escapes only their first and last characters: a key has to be wrapped in square brackets, with
 * nothing between them that means something in a regular expression. A key given twice would keep
 * only its later picture.
 */
export const emoji = new Map<string, Component>([
  ['[微笑]', smile],
  ['[龇牙]', beam],
  ['[笑哭]', laugh],
  ['[眨眼]', wink],
  ['[喜欢]', love],
  ['[飞吻]', kiss],
  ['[墨镜]', cool],
  ['[思考]', think],
  ['[流汗]', sweat],
  ['[捂脸]', facepalm],
  ['[白眼]', eyes],
  ['[惊讶]', surprise],
  ['[害羞]', shy],
  ['[大哭]', cry],
  ['[生气]', angry],
  ['[睡觉]', sleep],
  ['[强]', good],
  ['[弱]', bad],
  ['[OK]', ok],
  ['[握手]', shake],
  ['[鼓掌]', clap],
  ['[感谢]', thanks],
  ['[再见]', wave],
  ['[爱心]', heart],
  ['[玫瑰]', rose],
  ['[庆祝]', party],
  ['[干杯]', beer],
  ['[汽车]', car],
  ['[加油]', fuel],
  ['[修车]', wrench],
  ['[太阳]', sun],
  ['[下雨]', rain],
])

/**
 * [微笑] becomes \[微笑\] here, one alternative among the others. The group around them all must
 * capture, since split keeps the separators only then: 你好[微笑] splits into 你好, [微笑] and an empty
 * string, which the filter in pieces drops. A bracketed text that is no key stays within its run
 * of text. The pattern is built once, when the module loads, so an emoji added to the map later
 * wouldn't be found.
 */
const known = new RegExp(`(${[...emoji.keys()].map(text => `\\${text.slice(0, -1)}\\]`).join('|')})`)
/** Runs of text and emoji texts, in order. */
export const pieces = (text = '') => text.split(known).filter(Boolean)
