import { DAY } from '../../../src/lib/time'
import { now, at } from '../../clock'
import { seed } from '../../scenarios'
import { users, who } from '../../who'
import { LOOKED_AT, setSwitch } from '../accounts'
import { TOPICS } from '../content/topics'
import { madeFile } from '../files'
import { circles, join } from './circles'
import { follow } from './follows'
import { award } from './points'

/** These users have just registered, and choose their circles themselves. */
const NEWCOMERS = ['13900000006', '13900000016', '13900000004']

/** A circle for each topic. Each person joins a third of them; 13900000001 joins the first six. */
seed('circles', ['accounts', 'people'], () => {
  TOPICS.forEach(({ circle: name, about, category: categoryId, film: scene }, index) => {
    const file = madeFile(`${name}.jpg`, { picture: { scene, width: 600, height: 600 } })
    circles.add({ id: `QZ${101 + index}`, name, about, categoryId, picture: file.attachCode })
  })
  const all = circles.all()
  users.all().forEach(({ id, userAccount }, person) => {
    if (NEWCOMERS.includes(userAccount)) return
    setSwitch(id, LOOKED_AT, true)
    all.forEach((circle, index) => {
      const joins = userAccount === '13900000001' ? index < 6 : (index * 7 + person * 5) % 3 === 0
      if (joins) at(now() - (30 + index + person) * DAY, () => join(circle.id, id))
    })
  })
  // Points for reading and answering, different for each user.
  users.all().forEach(({ id }, person) => {
    for (let day = 1; day <= 3 + ((person * 7) % 20); day++)
      at(now() - day * DAY, () => award(id, day % 3 ? '24' : '19'))
  })
  const reader = who('13900000001')!
  for (const account of ['qx900011', 'qx900013', '13900000011', '13900000005'])
    at(now() - 20 * DAY, () => follow(reader, who(account)!))
})
