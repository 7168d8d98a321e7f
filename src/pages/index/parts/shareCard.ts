/*
 * Turns a shared record into one card shape, chosen by its shareType: texts, a picture, and the
 * page with its query. The inner card helper builds the common form, and coupons and shops then
 * replace some of its texts.
 */
import type { ShareData } from '@/subjects/shares/api'
import { split } from '@/wire/split'
import type { Query } from '@/phone/pages'
import type { Route } from '@/routes'

const type = 'shop'
/** The face of a shared thing's card, and the page behind its button. */
export function shareCard(data: ShareData) {
  // Only the first of the split pictures is shown.
  const card = (what: string, pictures: string, name: string, page: Route, query: Query) => ({
    title: `您的好友给您分享了一个${what}`,
    button: `查看${what}`,
    picture: split(pictures)[0],
    name,
    page,
    query,
  })
  switch (data.shareType) {
    case 1:
      // The shop's key differs by page: shopid here, shopId for a VIP card, shop_id for services
      // and packages.
      return card('产品', data.img, data.title, '/pages/shop/product/productdetail', {
        shopid: data.shopId,
        id: data.id,
        type,
      })
    case 2:
      return card('VIP卡', data.detailsImage, data.vipName, '/pages/active/activedetail', {
        id: data.vipId,
        shopId: data.storeId,
        type,
      })
    case 3:
    case 4: {
      // The const tuples keep the page names literal, so the path built from them still checks as
      // a Route.
      const [what, page] =
        data.shareType === 3 ? (['服务', 'singlemealdetail'] as const) : (['套餐', 'setmealdetail'] as const)
      return card(what, data.topImage, data.projectName, `/pages/shop/shopservice/${page}`, {
        id: data.id,
        shop_id: data.storeId,
        type,
      })
    }
    case 5:
      return {
        ...card('优惠券', '', data.couponsName, '/pages/shop/shopdetail', { id: data.businessId }),
        title: '分享优惠券',
        button: '去领取',
      }
    case 6:
      return {
        ...card('店铺', data.store.plaque, data.store.name, '/pages/shop/shopdetail', { id: data.store.id }),
        button: '进入店铺',
      }
  }
}
