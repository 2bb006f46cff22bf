/**
 * Whom or what a word stands for. Whoever looks for accidents reads these signs: a hand is none in "手机", nor a head in
 * "石头", and it matters whether a person fell or a cup.
 */
const kinds = {
  物: '手(?:机|表|镯)|屏幕?|电视|相机|眼镜|[饭茶水脸]?[碗杯盘盆桶瓶缸]子?|鸡蛋|玻璃|钥匙|[钱书背]?包(?!谷)|钱|水泵|东西|鞋|帽子|瓦片?|核桃|苹果|书|卡(?=丢|找)',
  车: '(?:手扶)?拖拉机|(?:农用|面包|电动|自行)车|[三四]轮车?|摩托车?|收割机|旋耕机|[大小货卡铲汽]?车(?!间|票|费|库|站)',
  畜: '[小大老母公]*(?:[牛羊猪](?![肉奶毛皮圈棚水头腿])|驴|骡子?|马(?![上路虎达桶铃蜂扎力勺])|[鸡鸭鹅](?![蛋腿])|兔子?)',
  我: '[俺咱你他她]们?',
  // Who may get lost.
  亲: '孩子?|闺女|儿子|孙[子女]|娃娃?|宝宝|老[人汉]|老头子?|老婆子|爹|娘|[爸妈]+|爷+|奶+(?![牛羊粉])',
  人: '老[婆伴]|婆姨|媳妇|[男女]人|[哥姐弟妹叔婶舅姨姑伯公]+|婆婆(?!丁)|邻居|工友|师傅|司机|孕妇',
  眼: '(?<![针泉井])眼睛?(?![看下前光])',
  肢:
    '手?指头|拇指|膝盖|额头|后?脑[袋勺]|脚?趾头|手指|手(?![工续套头艺擀气边]|压[井泵]|推车|电[筒钻]|把(?!手)|动(?!不))|(?<!山)脚(?!手架)|(?<![桌凳床火鸡羊牛猪狗]子?)腿|胳膊|' +
    '(?<![烫手石木砖镢锄斧榔锤枕馒罐码龙插接钻镜炕地村街前后里外上下年坟墙船东西南北两三四五六七八九十几\\d])头(?![发茬天年回次绪巾灯疼痛晕昏]|一[回次])|' +
    '腰(?![带鼓])|肚子|肩膀?|[肋胯盆锁股]骨|肋条|骨头|脖子|脊背',
}
const KINDS = new RegExp(
  Object.entries(kinds)
    .map(([sign, words]) => `(?<${sign}>${words})`)
    .join('|'),
  'g',
)

/** "俺爹让驴踢了腿" as "我亲让畜踢了肢". */
export const withSigns = (text: string) =>
  text.replace(KINDS, (...match) => {
    const groups: Record<string, string | undefined> = match.at(-1)
    return Object.keys(groups).find((sign) => groups[sign]) ?? ''
  })
