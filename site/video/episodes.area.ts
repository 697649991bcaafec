/*
 * Registers the two read routes for the metadata and the preview images of a title's episodes.
 * Both look the title up in the world's catalog by the numeric id from the path and leave the
 * response to a builder function.
 */
import { validateEpisodeMetadata } from '@/shared/contracts/episode-metadata.contract'
import { validateEpisodePreviews } from '@/shared/contracts/episode-previews.contract'
import type { Area } from '../api'
import { catalog } from '../catalog/catalog'
import { episodeMetadata, episodePreviews } from './episode-metadata'

export const area: Area = (api) => {
  const metadata = { response: validateEpisodeMetadata }
  api.on('get', '/anime/:id/episode-metadata', metadata, ({ world, params }) =>
    episodeMetadata(catalog(world).require(Number(params['id']))),
  )

  const previews = { response: validateEpisodePreviews }
  // The builder needs the request's origin because it makes absolute image addresses.
  api.on('get', '/anime/:id/episode-previews', previews, ({ world, params, url }) =>
    episodePreviews(catalog(world).require(Number(params['id'])), url.origin),
  )
}
