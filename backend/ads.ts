/** Advertisements of the launch screen. */
import { clickUser, openClick, openScreen, openScreenAd, type OpenScreenAd } from '../src/api/ads'
import { desk } from './desk'
import { answerAnyone, refuse } from './wire'

const ad: OpenScreenAd = { id: '501', videoHeader: '/pictures/launch/rain.svg', link: 'https://ads.example/rain' }
let running = true
/**
 * Counted in memory from the server's start; openClick and clickUser both add to tapped.
 */
const seen = { shown: 0, tapped: 0 }

answerAnyone(openScreenAd, () => (running ? ad : refuse('暂无广告')))
// void drops the old count that ++ yields, so the handler returns undefined.
answerAnyone(openScreen, () => void seen.shown++)
answerAnyone(openClick, () => void seen.tapped++)
answerAnyone(clickUser, () => void seen.tapped++)

// The step's button follows running: stopping makes openScreenAd refuse until the other button is
// pressed.
desk('开屏广告', () => [
  {
    id: ad.id,
    text: `${running ? '投放中' : '已停止'}，展示 ${seen.shown} 次，点击 ${seen.tapped} 次`,
    steps: running ? { 停止投放: () => (running = false) } : { 重新投放: () => (running = true) },
  },
])
