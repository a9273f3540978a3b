// What the scene layer offers, while its classes are being written: each leaves this file when its own exists.
// oxlint-disable no-restricted-globals
import type { TiledMapAsset, VideoClip } from './assets/index.ts';
import type { Component } from './component.ts';

// ---- farm map, media
export declare class TiledMap extends Component {
  asset: TiledMapAsset | null;
  getLayer(name: string): TiledLayer | null;
  readonly tilesets: readonly { name: string; firstGid: number }[];
}
export declare class TiledLayer extends Component {
  readonly columns: number;
  readonly rows: number;
  getTile(x: number, y: number): number;
  setTile(x: number, y: number, gid: number): void;
  markDirty(): void;
}
export declare class VideoPlayer extends Component {
  clip: VideoClip | null;
  play(): void;
  stop(): void;
} // node events 'ready-to-play', 'completed'
export declare class WebView extends Component {
  url: string;
  scheme: string;
  onCall: (url: string) => void;
}
