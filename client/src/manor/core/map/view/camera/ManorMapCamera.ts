// Pans and zooms the map by moving and scaling the map view's main layer.

import { display, type Node, type Rect, type Vec2 } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { TinyEvent } from '#client/framework/event/tiny-event.ts';
import { cloudMgr } from '../../../../../common/cloundSetting/CloudSettingMgr.ts';
import { iso, type IsoVec } from '../../common/IsometricUtils.ts';
import { manorMapConfig } from '../../config/ManorMapConfig.ts';
import { ManorBuildEditManager } from '../../mods/builder/ManorBuildEditManager.ts';
import { ManorMapViewMod } from '../ManorMapView.ts';
import { ManorMapCameraController } from './ManorMapCameraController.ts';

const { rectLimit, scaleLimit, defaultScale } = manorMapConfig;
/** Duration of the first zoom on a new farm. */
const ARRIVAL_SECONDS = 1.5;

const clamp = (value: number, min: number, max: number): number => Math.max(min, Math.min(max, value));

export class ManorMapCamera extends ManorMapViewMod {
  readonly event = { onVisibleRectChanged: new TinyEvent(), onCameraScale: new TinyEvent() };
  /** The visible part of the map, in map units and in cells. */
  readonly visibleRect: Rect = { x: 0, y: 0, width: 0, height: 0 };
  readonly isoVisibleRect = iso.rect();
  readonly controller = new ManorMapCameraController(this);
  private readonly corner = { x: 0, y: 0 };
  private readonly cell = iso.v2();

  get layer(): Node {
    return this.mapView.main_layer;
  }

  get scale(): number {
    return this.layer.scale;
  }
  set scale(value: number) {
    this.layer.scale = this.scaleCorrect(value);
    this.event.onCameraScale.emit();
  }

  override onInit(): void {
    const { scale, pos } = cloudMgr.setting.camera;
    this.scale = scale ?? scaleLimit.min;
    if (pos) this.setPosition(pos);
    else this.controller.moveToByMap(undefined, undefined, 0);
    this.controller.scaleByScreen(scale ?? defaultScale, undefined, scale ? 0 : ARRIVAL_SECONDS);
    this.updateVisibleRect();
  }

  override update(dt: number): void {
    if (!this.inited) return;
    this.updateVisibleRect();
    this.controller.updateInertial(dt);
  }

  // ---- position and scale

  getPosition(): Vec2 {
    return { x: this.layer.x, y: this.layer.y };
  }

  setPosition({ x, y }: Vec2): void {
    this.layer.setPosition(x, y);
    this.boundaryCorrect(this.layer);
  }

  changePosition({ x, y }: Vec2): void {
    this.setPosition({ x: this.layer.x + x, y: this.layer.y + y });
  }

  /** Clamps a position to the farm's bounds, at the given scale. */
  boundaryCorrect<T extends Vec2>(place: T, scale = this.scale): T {
    const { width, height } = this.mapView.node;
    place.x = Math.max(Math.min(place.x, rectLimit.left * scale - width / 2), width / 2 - rectLimit.right * scale);
    place.y = Math.min(Math.max(place.y, rectLimit.up * scale + height / 2), rectLimit.down * scale - height / 2);
    return place;
  }

  scaleCorrect(scale: number): number {
    return clamp(scale, scaleLimit.min, scaleLimit.max);
  }

  updateVisibleRect(): void {
    const { layer, visibleRect: rect } = this;
    const { width, height } = this.mapView.node;
    const x = (-layer.x - width / 2) / layer.scale;
    const y = (-layer.y - height / 2) / layer.scale;
    const [w, h] = [width / layer.scale, height / layer.scale];
    if (x === rect.x && y === rect.y && w === rect.width && h === rect.height) return;
    Object.assign(rect, { x, y, width: w, height: h });
    const cells = this.isoVisibleRect;
    cells.mMin = this.cellAt(x, y + h).m;
    cells.mMax = this.cellAt(x + w, y).m;
    cells.nMin = this.cellAt(x + w, y + h).n;
    cells.nMax = this.cellAt(x, y).n;
    this.event.onVisibleRectChanged.emit();
  }

  private cellAt(x: number, y: number): IsoVec {
    this.corner.x = x;
    this.corner.y = y;
    return this.mapView.convertMapToIsoSpace(this.corner, this.cell);
  }

  /** Moves the item that is being placed to the middle of the screen. */
  checkBuildingPos(): void {
    const edit = farm.map?.buildEditManager;
    if (!edit?.nowEditItem?.viewRoot) return;
    const { width, height } = display.winSize;
    const cell = this.convertScreenToIsoSpace({ x: width / 2, y: height / 2 });
    edit.moveTo(ManorBuildEditManager.around(edit.nowEditItem.isoRect, cell));
  }

  // ---- conversion between screen, map and cells

  convertScreenToMapSpace(point: Vec2, out: Vec2 = { x: 0, y: 0 }): Vec2 {
    return Object.assign(out, this.layer.toLocal(point));
  }
  convertMapToScreenSpace(point: Vec2, out: Vec2 = { x: 0, y: 0 }): Vec2 {
    return Object.assign(out, this.layer.toWorld(point));
  }
  convertScreenToIsoSpace(point: Vec2, out?: IsoVec): IsoVec {
    return this.mapView.convertMapToIsoSpace(this.convertScreenToMapSpace(point), out);
  }
  convertIsoToScreenSpace(point: IsoVec, out?: Vec2): Vec2 {
    return this.convertMapToScreenSpace(this.mapView.convertIsoToMapSpace(point), out);
  }
}
