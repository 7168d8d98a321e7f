/*
 * Answers the app's query for one page of a store's articles.
 */
import { userQueryManager } from '../src/api/articles'
import { answer, pageOf } from './wire'
import { articlesOf } from './world/articles'

answer(userQueryManager, ({ fields: { storeId, pageNum } }) => ({ list: pageOf(articlesOf(storeId), pageNum) }))
