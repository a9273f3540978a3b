import { bind, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showFace } from '../visual/showPicture.ts';

declare global {
  interface Doors {
    FaceItem?: typeof FaceItem;
  }
  interface HubEvents {
    /** Ids of the selected portrait and of the one in use. */
    CUR_SELECT_HEAD: [id: number];
    CUR_USE_HEAD: [id: number];
  }
}

const SIZE = 80;

/** A portrait that the player can choose. */
export class FaceItem extends XComponent {
  @bind(Node) node_face!: Node;
  @bind(Node) select!: Node;
  @bind(Node) use!: Node;
  index = 0;
  private id = -1;

  override onLoad(): void {
    super.onLoad();
    const choose = (): void => {
      events.emit('CUR_SELECT_HEAD', this.id);
    };
    onTap(this.node, choose, this);
    this.retainer.on('CUR_SELECT_HEAD', (id) => (this.select.active = id === this.id), this);
    this.retainer.on('CUR_USE_HEAD', (id) => (this.use.active = id === this.id), this);
  }

  setIndex(index: number): void {
    this.index = index;
  }

  /** `used` and `selected` are ids. */
  initData({ id, img }: { id: number; img: string }, used: number, selected: number): void {
    this.use.active = used === id;
    this.select.active = selected === id;
    if (this.id === id) return;
    this.id = id;
    void showFace(this.node_face, this.retainer, img, SIZE);
  }
}

apc.defineVar('FaceItem', FaceItem);
