import { userQueryManager } from '@/subjects/posts/api'
import { answer, pageOf } from '../wire'
import { articlesOf } from '../world/posts'

answer(userQueryManager, ({ fields: { storeId, pageNum } }) => ({ list: pageOf(articlesOf(storeId), pageNum) }))
