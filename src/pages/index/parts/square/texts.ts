/** At the end of each list of the square. */
export const footer = { more: '轻轻上拉查看更多', loading: '加载中', noMore: '没有更多了~' }
