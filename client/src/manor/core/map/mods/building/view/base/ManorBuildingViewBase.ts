// What all buildings on the map share: their picture on its cells, its way of facing, and what shows around it while it is
// placed, moved, built or finished.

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

/** What the farm's house wears. */
const HOUSE_DRESS = 4;

/** Milliseconds after which a picture is asked for again that the line has lost. */
const AGAIN = 3000;

const WHITE = 0xffffff;
const DIM = 0xada6a6;

/** Its size where the camera scales by a half. */
const BALLOON = 1.5;

const EXTRAS: Partial<Record<ManorMapItemState, new () => ManorBuildingExtra>> = {
  [ManorMapItemState.PrepareBuilding]: ManorBuilderPrepareArea,
  [ManorMapItemState.Moving]: ManorBuilderPrepareArea,
  [ManorMapItemState.Building]: ManorBuilderBuildingEffect,
  [ManorMapItemState.BuildingToBeConfirmed]: ManorBuilderConfimEffect,
};

/** From the middle of its cells down to the lower edge of a picture. */
export const footY = ({ width, height }: IsoRect): number =>
  -(width + height) * 26 - (width === 2 && height === 2 ? 1 : 5);

export class ManorBuildingViewBase extends ManorMapComponent {
  /** All of the drawing; it drops in. */
  @bind(Node) buildingView!: Node;
  /** The picture, on its lower edge. */
  @bind(Node) buildingImage!: Node;
  private extra: ManorBuildingExtra | null = null;
  private balloon: BalloonTip | undefined;
  /** The picture that was asked for last: others come too late. */
  private wanted: number | string | undefined;

  get item() {
    return this.root.linkedItem;
  }

  /** From the middle of its cells up to its roof. */
  get top(): number {
    const { y, height, scaleY } = this.buildingImage;
    const { width: m = 1, height: n = 1 } = this.item?.isoRect ?? {};
    // About so high, until the picture is there.
    return y + (height || (m + n) * 72) * scaleY;
  }

  /** What a tap on it opens. Without this it only gets selected. */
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

  /** 1 as it is drawn, -1 turned. */
  protected face(side: 1 | -1): void {
    this.buildingImage.scaleX = side * Math.abs(this.buildingImage.scaleX);
  }

  /** These goods wait above its roof for the farmer. Nothing does while it is built or carried about. */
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
    if (camera && this.balloon) this.balloon.comp.node.scale = BALLOON * floatScale(camera.scale, 0.5, 0.5);
  }

  /** People and animals in its yard. `path`: their skeleton among the farm's art. */
  protected async animate(figure: Skeleton, path: string, doing: Act): Promise<void> {
    const { value } = await this.root.retainer.load(R['manor-res'].intoRes(SkeletonData, path));
    if (!value || !this.isValid || !this.item) return;
    figure.data = value;
    act(figure, doing);
  }

  // ---- what its state adds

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

  /** Lifts it off its cells, which show where it fits, though nobody moves it. @outside */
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

  /** Red where it may not stand. */
  setPrepareGridsColor(conflicts?: readonly (IsoRect | IsoVec)[]): void {
    if (this.extra instanceof ManorBuilderPrepareArea) this.extra.colour(conflicts ?? []);
  }

  // ---- the picture

  /** Whose farm it stands on. */
  protected get owner(): ManorPlayer | undefined {
    return this.root.isSelfMap ? farm.player : farm.manor?.accessPlayer;
  }

  /** Its name among the pictures. The house shows what it wears. */
  get picture(): number | undefined {
    const type = this.item?.type;
    if (type !== (BuildingID.Compound as number)) return type;
    return this.owner?.skin.getUsingDress(HOUSE_DRESS)?.id ?? type;
  }

  /** Some pictures are drawn smaller than they are shown: they come with their scale. */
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
      // It would stand there unseen until the farmer goes away and comes back.
      else if (mayComeLater(err))
        root.retainer.setTimeout(() => isWanted() && this.setBuildingImage(picture, scale), AGAIN);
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
