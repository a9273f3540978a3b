// Rates how much this device can draw. The first rating comes from hardware data and a short benchmark; the frame rate
// corrects it later.

import { display } from '#engine';
import { logger } from '#engine/log.ts';

const log = logger('farm');

export enum DevicePerformanceLevel {
  Low,
  Medium,
  High,
}

interface DeviceConfig {
  renderItemsPerFrame: number;
  renderFrameInterval: number;
  /** How far beyond the screen objects are kept, as a fraction of its size. */
  viewportExtendRatio: number;
  enableAnimation: boolean;
  enableItemPool: boolean;
  maxPoolSizePerType: number;
  animationFPS: number;
  useSimplifiedRendering: boolean;
  updateInterval: number;
}

const CONFIGS: Readonly<Record<DevicePerformanceLevel, DeviceConfig>> = {
  [DevicePerformanceLevel.Low]: {
    renderItemsPerFrame: 5,
    renderFrameInterval: 2,
    viewportExtendRatio: 0.3,
    enableAnimation: false,
    enableItemPool: true,
    maxPoolSizePerType: 15,
    animationFPS: 15,
    useSimplifiedRendering: true,
    updateInterval: 100,
  },
  [DevicePerformanceLevel.Medium]: {
    renderItemsPerFrame: 10,
    renderFrameInterval: 1,
    viewportExtendRatio: 0.5,
    enableAnimation: true,
    enableItemPool: true,
    maxPoolSizePerType: 25,
    animationFPS: 30,
    useSimplifiedRendering: false,
    updateInterval: 50,
  },
  [DevicePerformanceLevel.High]: {
    renderItemsPerFrame: 20,
    renderFrameInterval: 0,
    viewportExtendRatio: 0.8,
    enableAnimation: true,
    enableItemPool: true,
    maxPoolSizePerType: 40,
    animationFPS: 60,
    useSimplifiedRendering: false,
    updateInterval: 16,
  },
};

const SAMPLES = 60;
const PROBE_FRAMES = 60;
const SLOW_FPS = 25;
const FAST_FPS = 50;
const STEADY_FPS = 45;

/** Points of the first step that the value reaches. */
const points = (value: number, steps: readonly (readonly [from: number, points: number])[]): number =>
  steps.find(([from]) => value >= from)![1];

const nextFrame = (): Promise<unknown> =>
  new Promise((done) => ('requestAnimationFrame' in globalThis ? requestAnimationFrame(done) : setTimeout(done, 16)));

export class DevicePerformance {
  private static readonly instance = new DevicePerformance();
  private level = DevicePerformanceLevel.High;
  private detected = false;
  private currentFPS = 60;
  private fpsSamples: number[] = [];
  private fpsSum = 0;
  private lastFrameTime = 0;
  private isMonitoring = false;
  private fpsSampleInterval = 2;
  private frameCount = 0;

  static getInstance(): DevicePerformance {
    return this.instance;
  }

  async detectPerformance(): Promise<DevicePerformanceLevel> {
    if (this.detected) return this.level;
    const score = this.detectHardware() + (await this.detectRenderPerformance()) + this.detectMemory();
    // `setPerformanceLevel` may have been called meanwhile.
    if (this.detected) return this.level;
    const { Low, Medium, High } = DevicePerformanceLevel;
    this.level = score < 30 ? Low : score < 60 ? Medium : High;
    this.detected = true;
    log.info(`[DevicePerformance] 检测完成: ${this.levelName} (分数: ${score})`);
    return this.level;
  }

  private get levelName(): string {
    return DevicePerformanceLevel[this.level];
  }

  detectHardware(): number {
    const processors = globalThis.navigator?.hardwareConcurrency;
    const { width, height } = display.canvasSize;
    return (
      (processors
        ? points(processors, [
            [8, 20],
            [4, 10],
            [0, 5],
          ])
        : 10) +
      points(display.pixelRatio, [
        [3, 15],
        [2, 10],
        [0, 5],
      ]) +
      points(width * height, [
        [2_073_600, 15],
        [921_600, 10],
        [0, 5],
      ])
    );
  }

  async detectRenderPerformance(): Promise<number> {
    const began = performance.now();
    for (let frame = 0; frame < PROBE_FRAMES; frame++) await nextFrame();
    const rate = (PROBE_FRAMES * 1000) / Math.max(1, performance.now() - began);
    const score = points(rate, [
      [55, 30],
      [40, 20],
      [25, 10],
      [0, 5],
    ]);
    log.info(`[DevicePerformance] 渲染性能测试: ${rate.toFixed(1)} FPS, 分数: ${score}`);
    return score;
  }

  detectMemory(): number {
    const { memory } = globalThis.performance as { memory?: { jsHeapSizeLimit?: number } };
    return memory?.jsHeapSizeLimit
      ? points(memory.jsHeapSizeLimit / 1_048_576, [
          [1024, 10],
          [512, 5],
          [0, 2],
        ])
      : 5;
  }

  /** @outside */
  getPerformanceLevel(): DevicePerformanceLevel {
    return this.level;
  }

  setPerformanceLevel(level: DevicePerformanceLevel): void {
    this.level = level;
    this.detected = true;
    log.info(`[DevicePerformance] 手动设置性能等级: ${this.levelName}`);
  }

  getConfig(): DeviceConfig {
    return CONFIGS[this.level];
  }

  /** @outside */
  getConfigByLevel(level: DevicePerformanceLevel): DeviceConfig {
    return CONFIGS[level];
  }

  // ---- frame rate

  /** Called every frame. */
  updateFPS(): void {
    if (!this.isMonitoring || ++this.frameCount < this.fpsSampleInterval) return;
    this.frameCount = 0;
    const now = performance.now();
    const passed = now - this.lastFrameTime;
    const isFirst = this.lastFrameTime === 0;
    this.lastFrameTime = now;
    if (isFirst || passed <= 0) return;
    const sample = (this.fpsSampleInterval * 1000) / passed;
    if (this.fpsSamples.length === SAMPLES) this.fpsSum -= this.fpsSamples.shift()!;
    this.fpsSamples.push(sample);
    this.fpsSum += sample;
    this.currentFPS = this.fpsSum / this.fpsSamples.length;
  }

  /** @outside */
  getCurrentFPS(): number {
    return this.currentFPS;
  }

  /** Moves the level one step down or up to match the measured frame rate. */
  dynamicAdjust(): void {
    if (!this.detected || !this.isMonitoring) return;
    const rate = this.currentFPS.toFixed(1);
    if (this.currentFPS < SLOW_FPS && this.level > DevicePerformanceLevel.Low) {
      this.level--;
      log.info(`[DevicePerformance] FPS 过低 (${rate})，降级到: ${this.levelName}`);
    } else if (
      this.currentFPS > FAST_FPS &&
      this.level < DevicePerformanceLevel.High &&
      this.fpsSamples.length >= SAMPLES / 2 &&
      this.fpsSamples.every((sample) => sample > STEADY_FPS)
    ) {
      this.level++;
      log.info(`[DevicePerformance] FPS 稳定 (${rate})，升级到: ${this.levelName}`);
    }
  }

  startMonitoring(isLowEnd = false): void {
    if (this.isMonitoring) {
      log.warn('[DevicePerformance] 性能监测已在运行中');
      return;
    }
    this.isMonitoring = true;
    this.forgetSamples();
    this.fpsSampleInterval = isLowEnd ? 4 : 2;
    log.info(`[DevicePerformance] 开始性能监测 (采样间隔: ${this.fpsSampleInterval}帧)`);
  }

  stopMonitoring(): void {
    if (!this.isMonitoring) return;
    this.isMonitoring = false;
    this.forgetSamples();
    log.info('[DevicePerformance] 停止性能监测');
  }

  isMonitoringActive(): boolean {
    return this.isMonitoring;
  }

  /** @outside */
  setFPSSampleInterval(frames: number): void {
    this.fpsSampleInterval = Math.max(1, Math.floor(frames));
    log.info(`[DevicePerformance] FPS 采样间隔设置为: ${this.fpsSampleInterval}帧`);
  }

  reset(): void {
    this.stopMonitoring();
    this.detected = false;
    this.level = DevicePerformanceLevel.High;
    this.forgetSamples();
  }

  private forgetSamples(): void {
    this.fpsSamples = [];
    this.fpsSum = this.lastFrameTime = this.frameCount = 0;
  }
}

export const devicePerformance = DevicePerformance.getInstance();
