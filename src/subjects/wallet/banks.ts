/** Banks by the first six digits of their 19-digit accounts. */
const banks: Record<string, string> = {
  中国工商银行: '621225 621226 621558 622202 622203 622208',
  中国农业银行: '622845 622846 622848 623052',
  中国银行: '621660 621661 621663 621785 621790',
  中国建设银行: '621081 621700 622280 622700',
  交通银行: '622258 622259 622260 622262',
  中国邮政储蓄银行: '621098 621799 622150 622151 622188',
  兴业银行: '622908 622909',
}

/** The bank that an account belongs to; fails for one that isn't known here. */
export async function getBankBin(account: string) {
  const bankName = Object.keys(banks).find(name => banks[name]!.split(' ').includes(account.slice(0, 6)))
  if (!bankName) throw new Error('unknown bank')
  return { bankName }
}
