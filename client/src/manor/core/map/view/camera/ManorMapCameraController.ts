import { tween, type Touch, type TouchEvent, type Tween, type Vec2 } from '#engine';
import { serverNow } from '#client/core/data/serverTime.ts';
import { buildingConfigTable } from '../../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildingID } from '../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { IsoVec } from '../../common/IsometricUtils.ts';
import type { ManorMapCamera } from './ManorMapCamera.ts';

type Done = (() => void) | undefined;

/** Distance that a finger moves before the map pans. */
const moveThreshold = 10;
/** A swipe of at least this length, within this time, leaves the map sliding. */
const moveInertial = 300;
const MAX_SWIPE_MS = 300;
/** Factors between the fingers' movement and the map's. */
const moveRatio = 0.6;
const scaleRatio = 0.3;
const inertialSeconds = 1;
const SMOOTH = { easing: 'sineInOut' } as const;
const MOVE_SECONDS = 0.3;
/** How many cells behind the house the first view is centred. */
const FIELDS = 2;

const distance = (a: Vec2, b: Vec2): number => Math.hypot(a.x - b.x, a.y - b.y);

/** Pans and zooms with the fingers, and runs animated moves of the camera. */
export class ManorMapCameraController {
  /** True while a finger pans or two fingers pinch. */
  isInControl = false;
  isInInertial = false;
  isInFocussing = false;
  /** The gesture had two fingers, so it is not a tap. */
  isPinch = false;
  private _enableInertial = true;
  private moveCourseTime = 0;
  private moveDistance = 0;
  private inertialOffset: Vec2 = { x: 0, y: 0 };
  private inertialPrevLocation: Vec2 = { x: 0, y: 0 };
  private inertialRunTime = 0;
  private touch1: Touch | null = null;
  private touch2: Touch | null = null;
  /** The running move and its callback. */
  private running: { tween: Tween; done: Done } | null = null;
  private focusing: { point: Vec2; from: Vec2; time: number; oldScale: number; callback: Done } | null = null;

  constructor(private readonly camera: ManorMapCamera) {}

  get enableInertial(): boolean {
    return this._enableInertial;
  }
  set enableInertial(value: boolean) {
    this._enableInertial = value;
    if (!value) this.isInInertial = false;
  }

  // ---- touches

  onStart(event: TouchEvent): void {
    const { itemController, tileController } = this.camera.input!;
    if (event.id === itemController.touch1?.id || event.id === tileController.touch1?.id) return;
    if (!this.touch1) {
      this.touch1 = event.touch;
      this.isPinch = false;
    } else if (!this.touch2 && event.id !== this.touch1.id) {
      this.touch2 = event.touch;
      this.isPinch = true;
    }
    this.inertialPrevLocation = event.getLocation();
    this.isInInertial = false;
    this.isInControl = false;
    this.moveCourseTime = serverNow();
    const edited = this.camera.map.buildEditManager.nowEditItem;
    if (!this.touch2 && edited && this.camera.emm?.inItemEditMode) this.moveToByIso(edited.isoRect.center, 0);
  }

  private follows({ id }: Touch): boolean {
    return id === this.touch1?.id || id === this.touch2?.id;
  }

  onMove(event: TouchEvent): void {
    if (!this.follows(event)) return;
    const way = distance(event.getStartLocation(), event.getLocation());
    if (!this.isInControl) {
      this.isInControl = this.touch2 !== null || way >= moveThreshold;
      if (this.isInControl) this.finish();
    }
    if (this.touch1 && this.touch2) {
      if (event.getTouches().filter((touch) => this.follows(touch)).length === 2) this.pinch(this.touch1, this.touch2);
      return;
    }
    if (this.isInControl) this.drag(event);
    this.moveDistance = way;
  }

  /** Also called when the system cancels the touch. */
  onRelease(event: TouchEvent): void {
    if (!this.follows(event)) return;
    const isSwipe = this.moveDistance >= moveInertial && serverNow() - this.moveCourseTime <= MAX_SWIPE_MS;
    if (this.isInControl && this.enableInertial && isSwipe) {
      this.isInInertial = true;
      this.inertialRunTime = 0;
    }
    this.isInControl = false;
    this.touch1 = this.touch2 = null;
    this.moveCourseTime = this.moveDistance = 0;
  }

  calcDragDelta(event: TouchEvent): Vec2 {
    const { x, y } = event.getDelta();
    return { x: x * moveRatio, y: y * moveRatio };
  }

  drag(event: TouchEvent): void {
    const location = event.getLocation();
    this.camera.changePosition(this.calcDragDelta(event));
    const before = this.inertialPrevLocation;
    this.inertialOffset = { x: location.x - before.x, y: location.y - before.y };
    this.inertialPrevLocation = location;
    this.keepBuilding();
  }

  private keepBuilding(): void {
    if (this.camera.emm?.inItemEditMode) this.camera.checkBuildingPos();
  }

  updateInertial(dt: number): void {
    if (!this.isInInertial) return;
    const part = (1 - this.inertialRunTime / inertialSeconds) * moveRatio;
    this.camera.changePosition({ x: this.inertialOffset.x * part, y: this.inertialOffset.y * part });
    if (this.inertialRunTime >= inertialSeconds) {
      this.isInInertial = false;
      return;
    }
    this.inertialRunTime = Math.min(inertialSeconds, this.inertialRunTime + dt);
    this.keepBuilding();
  }

  pinch(first: Touch, second: Touch): void {
    const [a, b, da, db] = [first.getLocation(), second.getLocation(), first.getDelta(), second.getDelta()];
    const axis = Math.abs(a.x - b.x) > Math.abs(a.y - b.y) ? 'x' : 'y';
    const between = a[axis] - b[axis];
    if (between === 0) return;
    const scale = ((between + (da[axis] - db[axis]) * scaleRatio) / between) * this.camera.scale;
    this.scaleByScreen(scale, { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 }, 0);
  }

  // ---- animated moves

  /** Ends the running move and calls its callback. */
  private finish(): void {
    const { running } = this;
    this.running = null;
    running?.tween.stop();
    running?.done?.();
  }

  /** Moves the layer to this position, within the farm's bounds. */
  private go(place: Vec2, scale: number, seconds: number, done: Done): void {
    this.finish();
    const { camera } = this;
    const target = camera.boundaryCorrect({ x: place.x, y: place.y }, scale);
    const arrive = (): void => {
      this.running = null;
      if (camera.scale !== scale) camera.scale = scale;
      camera.setPosition(target);
      done?.();
    };
    if (seconds <= 0) {
      arrive();
      return;
    }
    const isZoom = scale !== camera.scale;
    const onUpdate = (): void => {
      if (isZoom) camera.event.onCameraScale.emit();
    };
    const course = tween(camera.layer)
      .to(seconds, { ...target, scale }, { ...SMOOTH, onUpdate })
      .call(arrive);
    this.running = { tween: course, done };
    course.start();
  }

  /** The layer's position that shows this map point at this screen point. */
  private placeFor({ x, y }: Vec2, screen: Vec2, scale: number): Vec2 {
    const origin = this.camera.layer.parent!.toLocal(screen);
    return { x: origin.x - x * scale, y: origin.y - y * scale };
  }

  private get middle(): Vec2 {
    return this.camera.mapView.node.toWorld();
  }

  scaleByScreen(scale: number, anchor = this.middle, seconds = MOVE_SECONDS, done?: () => void): void {
    const target = this.camera.scaleCorrect(scale);
    const fixed = this.camera.convertScreenToMapSpace(anchor);
    this.go(this.placeFor(fixed, anchor, target), target, seconds, done);
  }

  scaleByIso(scale: number, anchor: IsoVec, seconds?: number, done?: () => void): void {
    this.scaleByScreen(scale, this.camera.convertIsoToScreenSpace(anchor), seconds, done);
  }

  moveToByMap(point = this.home, screen = this.middle, seconds = MOVE_SECONDS, done?: () => void): void {
    const { scale } = this.camera;
    this.go(this.placeFor(point, screen, scale), scale, seconds, done);
  }

  moveToByIso(point?: IsoVec, seconds?: number, done?: () => void): void {
    this.moveToByMap(point && this.camera.mapView.convertIsoToMapSpace(point), undefined, seconds, done);
  }

  moveByMap({ x, y }: Vec2, seconds?: number, done?: () => void): void {
    const { layer, scale } = this.camera;
    this.moveToByMap({ x: -layer.x / scale + x, y: -layer.y / scale + y }, undefined, seconds, done);
  }

  /** @outside */
  moveByIso(offset: IsoVec, seconds?: number, done?: () => void): void {
    this.moveByMap(this.camera.mapView.convertIsoToMapSpace(offset), seconds, done);
  }

  moveAndScale(scale: number, point: Vec2, screen: Vec2, seconds = MOVE_SECONDS, done?: () => void): void {
    const target = this.camera.scaleCorrect(scale);
    this.go(this.placeFor(point, screen, target), target, seconds, done);
  }

  /** The player's house with the fields behind it. */
  private get home(): Vec2 {
    const [house] = this.camera.map.getItemsByType(BuildingID.Compound);
    const row = buildingConfigTable.getBuildDataByType(BuildingID.Compound);
    const [m = 0, n = 0] = row?.coordinate ?? [];
    const [width = 0, height = 0] = row?.specifications ?? [];
    const centre = house?.isoRect.center ?? new IsoVec(m + width / 2, n + height / 2);
    return this.camera.mapView.convertIsoToMapSpace(new IsoVec(centre.m - FIELDS, centre.n));
  }

  // ---- focus on a point and return

  focus(cell: IsoVec, screen = this.middle, seconds = 0, scale?: number, callback?: () => void): void {
    const point = this.camera.mapView.convertIsoToMapSpace(cell);
    const from = this.camera.convertMapToScreenSpace(point);
    this.focusing = { point, from, time: seconds, oldScale: this.camera.scale, callback };
    this.isInFocussing = true;
    this.moveAndScale(scale ?? this.camera.scale, point, screen, seconds, callback);
  }

  /** @outside */
  cancelFocus(): void {
    if (!this.focusing) return;
    const { point, from, time, oldScale, callback } = this.focusing;
    this.focusing = null;
    this.isInFocussing = false;
    this.moveAndScale(oldScale, point, from, time, callback);
  }
}
