import { seed } from '../../scenarios'
import { who } from '../../who'
import { nextCode, sites } from '../orders/model'
import { childProjects } from './model'

/** A bookshop of a chain, with everybody who works on it. */
seed('childProjects', ['changes', 'people'], () => {
  const engineer = who('13900000001')!
  sites.add({ ...sites.get('WD0101')!, networkNo: 'WD7300', networkName: '青禾书局观前街店' })
  childProjects.add({
    networkNo: 'WD7300',
    taskNo: nextCode('FW'),
    projectCode: 'XM260041',
    supplierId: engineer.supplierId,
    flowOrderState: 60,
    team: [
      engineer.id,
      ...['13900000011', '200104', '200004', '200001', '200003'].map((name) => who(name)!.id),
    ].map((attendId) => ({ attendId, isTemporary: who(attendId)!.isTemporary === '1' ? 1 : 0 })),
  })
})
