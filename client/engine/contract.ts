// What the scene layer offers, while its classes are being written: each leaves this file when its own exists.
// oxlint-disable no-restricted-globals
import type { TiledMapAsset, VideoClip } from './assets/index.ts';
import type { Component } from './component.ts';
import type { Handler } from './controls/handler.ts';
import type { Node } from './node.ts';
import type { Prefab } from './prefab.ts';
import type { ScrollView } from './controls/scroll-view.ts';
import type { Vec2 } from './values.ts';

// ---- controls
export declare class EditBox extends Component {
  string: string;
  placeholder: string;
  maxLength: number;
  multiline: boolean;
  focus(): void;
  blur(): void;
}
export declare class List extends Component {
  numItems: number;
  template: Prefab | Node;
  render: Handler | ((row: Node, index: number) => void);
  direction: 'vertical' | 'horizontal';
  columns: number;
  spacing: Vec2;
  mode: 'reuse' | 'keep' | 'measured' | 'pages';
  readonly scrollView: ScrollView;
  readonly content: Node;
  getItemByListId(index: number): Node | null;
  scrollTo(index: number, s?: number): void;
  readonly curPageNum: number;
  skipPage(page: number, s?: number): void;
  _inited: boolean;
  _init(): void;
}
export declare class ListItem extends Component {
  readonly listId: number;
} // on a row: its index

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
