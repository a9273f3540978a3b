// Base class of all buildings on the map: the picture, its direction, and the extras shown while the building is placed,
// moved, built or finished.

import { bind, Node, type Skeleton, SkeletonData, Sprite, type SpriteFrame, stopTweens, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { mayComeLater } from '#client/framework/res/res-error.ts';
import { ModLoadAsset } from '../../../../../../../common/mod/ModLoadAsset.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { type Act, act } from '../../../../../animal/animations.ts';
import type { ManorPlayer } from '../../../../../player/ManorPlayer.ts';
import { type BalloonTip, live } from '../../../../build_balloon_tooltips/BuildBalloonTooltips.ts';
import type { IsoRect, IsoVec } from '../../../../common/IsometricUtils.ts';
import { ManorMapItemState } from '../../../../src/ManorMapItem.ts';
import { ManorMapViewLayer } from '../../../../view/ManorMapView.ts';
import { floatScale, ManorMapComponent } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuilderBuildingEffect } from '../extra/ManorBuilderBuildingEffect.ts';
import { ManorBuilderConfimEffect } from '../extra/ManorBuilderConfimEffect.ts';
import { ManorBuilderPrepareArea } from '../extra/ManorBuilderPrepareArea.ts';
import type { ManorBuildingExtra } from '../extra/ManorBuildingExtra.ts';

/** The house in the table of skins. */
const HOUSE_DRESS = 4;

/** Retry interval for a picture that failed to load. */
const RETRY_MS = 3000;

const WHITE = 0xffffff;
const DIM = 0xada6a6;

/** Scale of the balloon at a camera scale of 0.5. */
const BALLOON_SCALE = 1.5;

const EXTRAS: Partial<Record<ManorMapItemState, new () => ManorBuildingExtra>> = {
  [ManorMapItemState.PrepareBuilding]: ManorBuilderPrepareArea,
  [ManorMapItemState.Moving]: ManorBuilderPrepareArea,
  [ManorMapItemState.Building]: ManorBuilderBuildingEffect,
  [ManorMapItemState.BuildingToBeConfirmed]: ManorBuilderConfimEffect,
};

/** Distance from the middle of the building's cells down to the lower edge of its picture. */
export const footY = ({ width, height }: IsoRect): number =>
  -(width + height) * 26 - (width === 2 && height === 2 ? 1 : 5);

export class ManorBuildingViewBase extends ManorMapComponent {
  /** Contains all pictures of the building. It is animated when the building drops in. */
  @bind(Node) buildingView!: Node;
  /** The building's picture, anchored at its lower edge. */
  @bind(Node) buildingImage!: Node;
  private extra: ManorBuildingExtra | null = null;
  private balloon: BalloonTip | undefined;
  /** The picture requested last. Earlier ones that load later are dropped. */
  private wanted: number | string | undefined;

  get item() {
    return this.root.linkedItem;
  }

  /** Height of the roof above the middle of the cells. */
  get top(): number {
    const { y, height, scaleY } = this.buildingImage;
    const { width: m = 1, height: n = 1 } = this.item?.isoRect ?? {};
    // An estimate until the picture has loaded.
    return y + (height || (m + n) * 72) * scaleY;
  }

  /** Opens the building's screen on a tap. Without it, a tap only selects the building. */
  open?(): Promise<unknown>;

  override onReuse(): void {
    this.setLayer(ManorMapViewLayer.Item);
    this.onPlace();
    this.setBuildingImage();
    const { retainer } = this.root;
    retainer.echo(() => this.face(this.item?.direction === 90 ? -1 : 1));
    if (this.item?.state !== ManorMapItemState.Cannot) retainer.echo(() => this.showState(this.item?.state));
  }

  override onRecycle(): void {
    this.showState(undefined);
    this.showBalloon([]);
  }

  override onPlace(): void {
    const { item } = this;
    if (!item) return;
    this.buildingImage.y = footY(item.isoRect);
    this.setPositionFromIso(item.isoRect.center);
    if (this.node.parent === this.root.mapView?.item_layer) this.setLayer(ManorMapViewLayer.Item);
    this.extra?.onPlace?.();
  }

  /** 1 as drawn, -1 mirrored. */
  protected face(side: 1 | -1): void {
    this.buildingImage.scaleX = side * Math.abs(this.buildingImage.scaleX);
  }

  /** Shows a balloon with these goods above the roof. Hidden while the building is being built or moved. */
  protected showBalloon(goods: readonly number[]): void {
    const { camera } = this.root;
    const tips = live;
    if (goods.length === 0 || !this.root.isSelfMap || this.item?.state !== ManorMapItemState.Idle) {
      if (!this.balloon) return;
      tips?.hideTip(this.balloon.num);
      this.balloon = undefined;
      this.root.sign = null;
      if (camera) this.root.retainer.off(camera.event.onCameraScale, this.fitBalloon, this);
    } else if (this.balloon) tips?.updateTip(this.balloon.num, goods);
    else {
      this.balloon = tips?.showTip(goods, this.node, { x: 0, y: this.top * 0.8 });
      this.root.sign = this.balloon?.comp.node ?? null;
      if (camera) this.root.retainer.on(camera.event.onCameraScale, this.fitBalloon, this);
      this.fitBalloon();
    }
  }

  private fitBalloon(): void {
    const { camera } = this.root;
    if (camera && this.balloon) this.balloon.comp.node.scale = BALLOON_SCALE * floatScale(camera.scale, 0.5, 0.5);
  }

  /** Shows a person or animal in the yard. `path`: its skeleton in `manor-res`. */
  protected async animate(figure: Skeleton, path: string, doing: Act): Promise<void> {
    const { value } = await this.root.retainer.load(R['manor-res'].intoRes(SkeletonData, path));
    if (!value || !this.isValid || !this.item) return;
    figure.data = value;
    act(figure, doing);
  }

  // ---- extras of a state

  private showState(state: ManorMapItemState | undefined): void {
    this.showExtra(state === undefined ? undefined : EXTRAS[state], state !== undefined);
  }

  private showExtra(type: (new () => ManorBuildingExtra) | undefined, isSeen: boolean): void {
    const before = this.extra;
    if (this.extra && this.extra.constructor !== type) {
      this.extra.hide(isSeen);
      this.extra = null;
    }
    if (!type || this.extra) return;
    this.extra = this.node.getComponent(type) ?? this.node.addComponent(type);
    this.root.updateComponents();
    this.extra.show(this, before !== null);
  }

  /** Lifts the building as if it were being moved. @outside */
  showPrepareView(): void {
    this.showExtra(ManorBuilderPrepareArea, true);
  }
  /** @outside */
  hidePrepareView(): void {
    this.showState(this.item?.state);
  }

  openBuildImageBlink(): void {
    const { buildingImage } = this;
    const dim = tween(buildingImage).to(0.8, { color: DIM }, { easing: 'sineOut' });
    tween(buildingImage)
      .repeatForever(dim.to(0.8, { color: WHITE }, { easing: 'sineIn' }))
      .start();
  }
  closeBuildImageBlink(): void {
    stopTweens(this.buildingImage);
    this.buildingImage.color = WHITE;
  }

  /** Marks the cells that are taken in red. */
  setPrepareGridsColor(conflicts?: readonly (IsoRect | IsoVec)[]): void {
    if (this.extra instanceof ManorBuilderPrepareArea) this.extra.colour(conflicts ?? []);
  }

  // ---- the picture

  /** The farmer on whose farm the building stands. */
  protected get owner(): ManorPlayer | undefined {
    return this.root.isSelfMap ? farm.player : farm.manor?.accessPlayer;
  }

  /** Id of the picture. The house shows its skin. */
  get picture(): number | undefined {
    const type = this.item?.type;
    if (type !== (BuildingID.Compound as number)) return type;
    return this.owner?.skin.getUsingDress(HOUSE_DRESS)?.id ?? type;
  }

  /** Some pictures are drawn smaller than they are shown, so they come with a scale. */
  setBuildingImage(
    picture: number | string | undefined = this.picture,
    scale: readonly [number, number] = [1, 1],
  ): void {
    const { map, root } = this;
    if (!map || picture === undefined) return;
    this.wanted = picture;
    const known = map.buildImageSf.get(picture);
    if (known) {
      this.setFrame(known, scale);
      return;
    }
    const { item } = this;
    void ModLoadAsset.loadBuildingsImg(map.retainer, picture, 'buildViewBase').then(({ value, err }) => {
      if (value) map.buildImageSf.set(picture, value);
      const isWanted = (): boolean => this.isValid && root.linkedItem === item && this.wanted === picture;
      if (!isWanted()) return;
      if (value) this.setFrame(value, scale);
      // Retry: otherwise the building would stay invisible until the player returns to the farm.
      else if (mayComeLater(err))
        root.retainer.setTimeout(() => isWanted() && this.setBuildingImage(picture, scale), RETRY_MS);
    });
  }

  get hasPicture(): boolean {
    return Boolean(this.buildingImage.sprite?.spriteFrame);
  }

  private get map() {
    return farm.map ?? this.root.map;
  }

  private setFrame(frame: SpriteFrame, [x, y]: readonly [number, number]): void {
    this.buildingImage.getComponent(Sprite)!.spriteFrame = frame;
    this.buildingImage.scaleX = x * Math.sign(this.buildingImage.scaleX);
    this.buildingImage.scaleY = y;
  }
}
