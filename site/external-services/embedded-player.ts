import { Hono } from 'hono'
import { html } from 'hono/html'

const page = html`<!doctype html>
  <html lang="ru">
    <title>Видео</title>
    <style>
      body { margin: 0; background: #000; }
      video { display: block; width: 100vw; height: 100vh; }
    </style>
    <video src="/media/film-720.mp4" controls preload="metadata"></video>
  </html>`

/** Mocks the YouTube and Dailymotion players. Every trailer and recording is the same sample video. */
export const embeddedPlayer = new Hono()
  .get('/embed/:id', (http) => http.html(page))
  .get('/embed/video/:id', (http) => http.html(page))
