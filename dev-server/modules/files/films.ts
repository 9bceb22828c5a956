import { appendFileSync, existsSync, renameSync, statSync } from 'node:fs'
import { createUploadVideoRequest } from '../../../src/api/files'
import { now } from '../../clock'
import { on } from '../../on'
import { collection, newCode, save } from '../../store'
import { web } from '../../web'
import { downloadAddress, pathOfFile, storedFiles, storeFile, typeOf } from './store'

/** A film on its way to the cloud, which takes it in stretches. Its code is the one that it will have. */
interface Film {
  id: string
  userId: string
  name: string
  title: string
  /** What lets the next stretches in. */
  auth: string
  until: number
}

const films = collection<Film>('films')

/** Shorter than a long film takes on a weak line. */
const LIFE = 60_000

const plain = (text: unknown) => Buffer.from(String(text ?? ''), 'base64').toString()

/** Who asks again for the same film goes on with it: his phone was killed, or the credentials have expired. */
on(createUploadVideoRequest, ({ data, user }) => {
  const [name, title] = [plain(data.fileName), plain(data.title)]
  const known = films.find((one) => one.userId === user.id && one.name === name && one.title === title)
  const film = known ?? films.add({ id: newCode(), userId: user.id, name, title, auth: '', until: 0 })
  Object.assign(film, { auth: newCode(), until: now() + LIFE })
  return {
    uploadAuth: film.auth,
    uploadAddress: `/partner/films/${film.id}`,
    videoId: film.id,
    payUrl: downloadAddress(film.id),
  }
})

/** Takes a stretch that follows on what is there, and says how much that is now. */
web.post('/partner/films/:id', async (context) => {
  const film = films.get(context.req.param('id'))
  if (!film || film.auth !== context.req.header('authorization') || film.until < now())
    return context.text('凭证已失效', 403)
  const bytes = new Uint8Array(await context.req.arrayBuffer())
  const { id, name, userId: owner } = film
  const stored = storedFiles.get(id)
  const from = context.req.header('upload-from')
  if (from === 'picture') {
    if (stored) stored.picture = storeFile({ name: 'frame.jpg', bytes, owner }).attachCode
    save()
    return context.text('0')
  }
  if (stored) return context.text(String(stored.size))

  const path = `${pathOfFile(id)}.film`
  const there = () => (existsSync(path) ? statSync(path).size : 0)
  if (Number(from) === there()) appendFileSync(path, bytes, { mode: 0o600 })
  const size = Number(context.req.header('upload-size'))
  if (there() >= size) {
    renameSync(path, pathOfFile(id))
    storedFiles.add({
      attachCode: id,
      name,
      type: typeOf(name),
      size,
      owner,
      time: now(),
      guarded: false,
    })
    save()
    return context.text(String(size))
  }
  return context.text(String(there()))
})
