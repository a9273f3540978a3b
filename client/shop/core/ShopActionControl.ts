import { Animation, bind, Component, Node, stopTweens, tween, type Vec2 } from '#engine';

const AREA = 150;
const top_area_start = 500;
const top_area_target = 325;
const smooth = { easing: 'smooth' } as const;

/** Animations of the shop's areas. @outside */
export class ShopActionControl extends Component {
  @bind(Node) top_area!: Node;
  @bind(Animation) fuquanStar!: Animation;
  @bind(Node) excLeft_area!: Node;
  @bind(Node) show_area!: Node;
  private place: Vec2 = { x: 0, y: 0 };
  private columnX = 0;

  initData(offset: number): void {
    const { show_area, excLeft_area: column } = this;
    this.place = { x: show_area.x, y: show_area.y };
    this.columnX = column.x + offset;
    column.x -= AREA;
    column.opacity = 0;
  }

  intoShop(callback?: () => void): void {
    stopTweens(this.top_area);
    this.top_area.y = top_area_start;
    tween(this.top_area)
      .to(0.15, { y: top_area_target }, smooth)
      .call(() => {
        this.fuquanStar.play();
        callback?.();
        tween(this.excLeft_area).to(0.2, { x: this.columnX, opacity: 255 }, smooth).start();
      })
      .start();
  }

  showArea(area: Node): void {
    stopTweens(area);
    Object.assign(area, { x: this.place.x + AREA, opacity: 0 });
    tween(area)
      .to(0.15, { ...this.place, opacity: 255 })
      .start();
  }

  quitShop(area: Node | null, callback?: () => void): void {
    if (!area) return;
    tween(this.top_area)
      .to(0.15, { y: top_area_start }, smooth)
      .call(() => {
        this.fuquanStar.stop();
        leave(this.excLeft_area, 0.15, -AREA);
        leave(area, 0.25, AREA, callback);
      })
      .start();
  }
}

function leave(part: Node, seconds: number, way: number, callback?: () => void): void {
  tween(part)
    .to(seconds, { x: part.x + way, opacity: 0 }, smooth)
    .call(() => {
      part.active = false;
      callback?.();
    })
    .start();
}
