// Videos. An HTML video element plays them, and its current frame is copied into a texture of the scene.

import { Texture, type VideoClip } from './assets/index.ts';
import type { Film, FilmNews } from './host.ts';

export function openFilm({ data, kind }: VideoClip, tell: (news: FilmNews) => void): Film {
  const address = URL.createObjectURL(new Blob([data], { type: kind }));
  const video = document.createElement('video');
  const canvas = document.createElement('canvas');
  let texture: Texture | null = null;
  let shown = -1;
  const listeners = new AbortController();
  const { signal } = listeners;
  // Without these, phones would refuse to play it by itself, or show it in full screen.
  video.muted = video.playsInline = true;
  video.addEventListener(
    'loadedmetadata',
    () => {
      canvas.width = video.videoWidth;
      canvas.height = video.videoHeight;
      texture = new Texture(canvas);
      tell('ready-to-play');
    },
    { signal },
  );
  video.addEventListener('ended', () => tell('completed'), { signal });
  video.addEventListener('error', () => tell('failed'), { signal });
  video.src = address;
  return {
    get texture() {
      return texture;
    },
    get time() {
      return video.currentTime;
    },
    play() {
      // A `stop` right after it rejects the promise.
      void video.play().catch(() => {});
    },
    pause: () => video.pause(),
    stop() {
      video.pause();
      video.currentTime = 0;
    },
    goesOn() {
      if (!texture || video.readyState < video.HAVE_CURRENT_DATA || video.currentTime === shown) return false;
      shown = video.currentTime;
      canvas.getContext('2d')!.drawImage(video, 0, 0);
      texture.view?.update();
      return true;
    },
    close() {
      listeners.abort();
      video.removeAttribute('src');
      video.load();
      URL.revokeObjectURL(address);
      texture?.dispose();
    },
  };
}
