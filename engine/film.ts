// Films of the page. The browser plays them on its own, and the scene shows its present picture like any other.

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
  // Phones play nothing by themselves that could be heard, and would fill the screen with it.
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
      // Whoever stops at once breaks this off.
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
