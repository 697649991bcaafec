/*
 * Finds scenes that look like a given frame by comparing color layout descriptors, and serves the
 * stills and clips that the results link to. The names of the clip files, read once on import,
 * decide which titles take part. Descriptors of their pictures are computed at the first search
 * and kept for later ones, while hidden titles are dropped at each search anew.
 */
import { readdirSync } from 'node:fs'
import { resolve } from 'node:path'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import sharp, { type Sharp } from 'sharp'
import { colorLayoutDescriptor } from '@/catalog-pages/frame-search/color-layout-descriptor'
import type { FrameSearchMatchResponse } from '@/shared/contracts/frame-search.contract'
import { titleSeed } from '../seed/titles/all'
import type { World } from '../state-and-clock'
import { catalog } from './catalog'

// Mocks the external service that identifies scenes. It knows one scene of each title that has a clip in `scenes/`.
const folder = resolve('site/pictures')
/**
 * Only the leading digits of a file name count, so "21.mp4" stands for title 21.
 */
const titlesWithScenes = readdirSync(`${folder}/scenes`).map((file) => Number.parseInt(file, 10))

const bannerOf = (animeId: number) => sharp(`${folder}/banner${titleSeed(animeId).banner}.webp`)
/** The still from the middle of the clip. */
const stillOf = (animeId: number) =>
  bannerOf(animeId).extract({ left: 976, top: 0, width: 1421, height: 800 })

interface Scene {
  animeId: number
  vector: string
}

/**
 * Stretches the picture to 640 by 360 whatever its proportions, so that descriptors of stills and
 * of much wider banners come from grids of one size. The raw bytes say nothing about their layout,
 * so the dimensions in info go to extract with them.
 */
async function describeFrame(animeId: number, picture: Sharp): Promise<Scene> {
  const frame = picture.resize(640, 360, { fit: 'fill' }).removeAlpha().raw()
  const { data, info } = await frame.toBuffer({ resolveWithObject: true })
  const { extract, encode } = colorLayoutDescriptor
  return { animeId, vector: encode(extract({ data, ...info })) }
}

let scenes: Promise<Scene[]> | undefined

/** Both the scene itself and the whole banner are known, since a viewer may have saved the banner from a page. */
function loadScenes(): Promise<Scene[]> {
  // Stores the promise rather than its result, so searches that arrive during the computation wait
  // for the same run instead of starting another.
  scenes ??= Promise.all(
    titlesWithScenes.flatMap((id) => [
      describeFrame(id, stillOf(id)),
      describeFrame(id, bannerOf(id)),
    ]),
  )
  return scenes
}

const minSimilarity = 0.7
const maxResults = 5

/** Scenes similar to a frame, the most similar first. */
export async function findScenes(
  world: World,
  origin: string,
  vector: string,
): Promise<FrameSearchMatchResponse[]> {
  const titles = catalog(world)
  return (await loadScenes())
    .filter(({ animeId }) => !titles.isHidden(animeId))
    .map((scene) => {
      // A distance of 0 gives a similarity of 1, and 15 gives 0.75. With the threshold of 0.7,
      // only distances below 18 pass.
      const distance = colorLayoutDescriptor.distance(scene.vector, vector)
      return { ...scene, similarity: Math.max(0, 1 - distance / 60) }
    })
    .filter(({ similarity }) => similarity > minSimilarity)
    .sort((one, other) => other.similarity - one.similarity)
    .slice(0, maxResults)
    .map(({ animeId, similarity }) => ({
      ...sceneResponse(world, origin, animeId),
      similarity,
    }))
}

function sceneResponse(world: World, origin: string, animeId: number) {
  const { title_en, title_romaji, title_native, episodes, format } =
    catalog(world).require(animeId).summary
  // Times and episodes are made up from the id, so a title gets the same ones in every search. Id
  // 21 gives 2877 % 1380 = 117, and a match from 116 to 119.
  const startTime = (animeId * 137) % 1380
  // With 12 episodes, id 21 gives 1 + 9 = 10. Id 27 gives 4, and as a multiple of 9 it spans
  // episodes 4 to 5.
  const episode = format === 'MOVIE' ? null : 1 + (animeId % (episodes ?? 12))
  // Some video files contain two episodes.
  const last = episode !== null && animeId % 9 === 0 ? episode + 1 : episode
  return {
    anilist: {
      id: animeId,
      isAdult: false,
      title: { english: title_en, romaji: title_romaji, native: title_native },
    },
    from: startTime - 1,
    to: startTime + 2,
    at: startTime,
    episode_start: episode,
    episode_end: last,
    image: `${origin}/image/${animeId}.webp`,
    video: `${origin}/video/${animeId}.mp4`,
  }
}

export const sceneMedia = new Hono()
  .get('/image/:file', async (http) => {
    const animeId = Number.parseInt(http.req.param('file'), 10)
    // Checked before stillOf, which needs a seed and a banner file that an arbitrary id may lack.
    if (!titlesWithScenes.includes(animeId)) return http.notFound()
    const width = http.req.query('size') === 'l' ? 888 : 320
    const picture = await stillOf(animeId).resize({ width }).webp({ quality: 70 }).toBuffer()
    return http.body(new Uint8Array(picture), 200, { 'Content-Type': 'image/webp' })
  })
  .get(
    '/video/*',
    serveStatic({
      root: `${folder}/scenes`,
      // The clips lie directly in the root folder, so "/video/21.mp4" has to become "/21.mp4".
      rewriteRequestPath: (path) => path.replace('/video/', '/'),
    }),
  )
