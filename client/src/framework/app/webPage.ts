// Shows a web page over the whole game, below a bar with a close button of our own, because the page may be slow, broken or
// offline.

import { toast } from '#client/framework/toast/toast-module.ts';
import { logger } from '#engine/log.ts';

const log = logger('host');

const BAR_PX = 48;
const CROSS = `<svg width="24" height="24" stroke="#fffbe0" stroke-width="4" stroke-linecap="round"><path d="M4 4 20 20M20 4 4 20"/></svg>`;
let closeOpen: (() => void) | null = null;

/** Closes the open page. False if there is none. */
export function closeWebPage(): boolean {
  const close = closeOpen;
  closeOpen = null;
  close?.();
  return close !== null;
}

/** Opens a web page over the game. The page can also close itself, by any message. */
export async function openWebPage(url: string): Promise<void> {
  closeWebPage();
  const layer = document.createElement('div');
  const side = (name: string): string => `env(safe-area-inset-${name}, 0px)`;
  layer.style.cssText = `position:fixed;inset:0;z-index:2;background:#0f4a3f;padding:${BAR_PX}px ${side('right')} 0 ${side('left')}`;
  const button = document.createElement('button');
  button.ariaLabel = '关闭';
  button.innerHTML = CROSS;
  button.style.cssText = `position:absolute;top:0;right:${side('right')};width:${2 * BAR_PX}px;height:${BAR_PX}px;border:0;background:none`;
  const frame = document.createElement('iframe');
  frame.style.cssText = 'width:100%;height:100%;border:0;background:#fff';
  frame.src = url;
  const onMessage = ({ source, data }: MessageEvent): void => {
    if (source !== frame.contentWindow) return;
    log.info('jsCallback', data);
    closeWebPage();
  };
  const close = (): void => {
    removeEventListener('message', onMessage);
    layer.remove();
  };
  closeOpen = close;
  addEventListener('message', onMessage);
  button.addEventListener('click', closeWebPage);
  layer.append(frame, button);
  document.body.append(layer);
  // Frames don't report whether their page has loaded, so its address is also requested directly.
  const isThere = await fetch(url, { mode: 'no-cors' }).then(
    () => true,
    () => false,
  );
  if (isThere || closeOpen !== close) return;
  closeWebPage();
  toast.show('网络异常,请重试');
}
