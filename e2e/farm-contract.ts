type Work = {title: string; workContent: string; amount: number} & Record<string, string | number>

/** What the app sends for a contract of the third demo account, on the usual terms. */
export const farmContract = (work: Work) => ({
  type: 'farm_work',
  location: '大寨镇·金石坡村',
  scale: '以现场确认为准',
  deposit: 0,
  acceptanceRatio: 80,
  finalRatio: 20,
  finalWaitDays: 7,
  acceptanceRule: '按约定内容完成并由发布方验收',
  disputeRule: '争议提交平台处理',
  contactPhone: '13800000003',
  ...work,
})
