/*
 * Writes two faulty Vue components into a scratch folder, runs the type checker on it as a child
 * process and compares the places it reports with the expected ones. Cleanup runs after the tests,
 * even failed ones.
 */
import { execFile } from 'node:child_process'
import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { afterAll, expect, test } from 'vitest'

const root = join(import.meta.dirname, '..')
/**
 * The process id keeps simultaneous runs out of each other's folder.
 */
const place = `.cache/faulty-${process.pid}`
afterAll(() => {
  const about = `.cache/twins/${place.replace('/', '.')}.json`
  for (const folder of [place, `.cache/twins/${place}`, about, `${about}.known`])
    rmSync(join(root, folder), { recursive: true, force: true })
})

const page = `<script setup lang="ts">
import { usePage } from '@/platform/pages'
import Tag from '@/ui/Tag.vue'

const { query } = usePage('pages/page/notice/details')
const count: number = query.id
</script>

<template>
  <Tag>{{ count.length }}</Tag>
  <van-button :loading="query.nothing" />
  <Missing>{{ [count][1].toFixed() }}</Missing>
</template>
`

/**
 * Vue moves prop defaults out of `setup`, so they can't use its local `most`.
 */
const unbuildable = `<script setup lang="ts">
const most = Date.now()
const { max = most } = defineProps<{ max?: number }>()
</script>

<template>{{ max }}</template>
`

test('wrong types are found in scripts and templates, where somebody wrote them, and what can’t be built', async () => {
  mkdirSync(join(root, place), { recursive: true })
  writeFileSync(join(root, place, 'Faulty.vue'), page)
  writeFileSync(join(root, place, 'Unbuildable.vue'), unbuildable)
  const run = promisify(execFile)(process.execPath, ['scripts/types.mjs', place], { cwd: root })
  // A non-zero exit rejects, and the error carries `stdout`; a zero exit fails the test.
  const { stdout } = await run.then(
    () => expect.fail('nothing was found'),
    (error) => error,
  )
  const found = [...stdout.matchAll(/^(.+?)  /gm)].map(([, at]) => at)
  // Line and column count from 1 within `page`: `10:17` is `length` in `count.length`.
  const places = ['6:7', '10:17', '11:31', '12:4', '12:15'].map((at) => `${place}/Faulty.vue:${at}`)
  expect(found).toEqual([...places, `${place}/Unbuildable.vue`])
}, 60_000)
