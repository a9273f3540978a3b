import { SpriteFrame, Texture, type ParticleAsset } from '../assets/index.ts';
import { Component } from '../component.ts';
import type { Color } from '../values.ts';
import { Changed, type Drawn, type Pen } from '../view.ts';

/** A particle effect. A pair is a range, from which each particle takes a random value. */
export interface ParticleFile {
  /** Particles per second. */
  rate: number;
  /** Seconds during which particles are made; without it, always. */
  duration?: number;
  /** Seconds. */
  life: readonly [number, number];
  /** Direction in degrees; speed in units per second. */
  angle: readonly [number, number];
  speed: readonly [number, number];
  /** Downwards, in units per second squared. */
  gravity?: number;
  /** At the beginning and end of a particle's life; so is `alpha`. These two aren't ranges. */
  size: readonly [number, number];
  alpha?: readonly [number, number];
  colors?: readonly Color[];
  /** Drawn with additive blending. */
  glow?: boolean;
}

interface Particle {
  x: number;
  y: number;
  speedX: number;
  speedY: number;
  age: number;
  life: number;
  color: Color | undefined;
}

const between = ([low, high]: readonly [number, number]): number => low + Math.random() * (high - low);
const blend = ([from, to]: readonly [number, number], part: number): number => from + (to - from) * part;

/** The default picture. */
let dot: SpriteFrame | null = null;
function softDot(): SpriteFrame {
  if (dot) return dot;
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 32;
  const brush = canvas.getContext('2d')!;
  const light = brush.createRadialGradient(16, 16, 0, 16, 16, 16);
  light.addColorStop(0, '#fff');
  light.addColorStop(1, '#fff0');
  brush.fillStyle = light;
  brush.fillRect(0, 0, 32, 32);
  return (dot = new SpriteFrame(new Texture(canvas)));
}

/** Emits particles in the node's own coordinates. */
export class ParticleSystem extends Component implements Drawn {
  static override readonly saved = ['file', 'spriteFrame'];

  file: ParticleAsset | null = null;
  spriteFrame: SpriteFrame | null = null;

  private particles: Particle[] = [];
  private elapsed = 0;
  /** Particles that are due; the fraction is kept for the next frame. */
  private due = 0;

  override stepAnimation(dt: number): void {
    const file = this.file?.json as ParticleFile | undefined;
    if (!file) return;
    for (const particle of this.particles) move(particle, file, dt);
    this.particles = this.particles.filter(({ age, life }) => age < life);
    const open = Math.min(dt, Math.max(0, (file.duration ?? Infinity) - this.elapsed));
    this.elapsed += dt;
    this.due += open * file.rate;
    for (; this.due >= 1; this.due--) this.particles.push(born(file));
    this.node.view?.changed(Changed.quads);
  }

  paint(pen: Pen): void {
    const file = this.file?.json as ParticleFile | undefined;
    if (!file) return;
    const { texture, rect } = this.spriteFrame ?? softDot();
    for (const particle of this.particles) pen.quad(quadOf(particle, file, texture, rect));
  }
}

function born({ angle, speed, life, colors }: ParticleFile): Particle {
  const turn = (between(angle) * Math.PI) / 180;
  const fast = between(speed);
  const color = colors?.[Math.floor(Math.random() * colors.length)];
  return {
    x: 0,
    y: 0,
    speedX: fast * Math.cos(turn),
    speedY: fast * Math.sin(turn),
    age: 0,
    life: between(life),
    color,
  };
}

function move(particle: Particle, { gravity = 0 }: ParticleFile, dt: number): void {
  particle.age += dt;
  particle.x += particle.speedX * dt;
  particle.y += particle.speedY * dt - (gravity * dt * dt) / 2;
  particle.speedY -= gravity * dt;
}

function quadOf(
  { x, y, age, life, color }: Particle,
  file: ParticleFile,
  texture: Texture,
  source: SpriteFrame['rect'],
) {
  const part = age / life;
  const size = blend(file.size, part);
  return {
    texture,
    source,
    target: { x: x - size / 2, y: y - size / 2, width: size, height: size },
    alpha: blend(file.alpha ?? [1, 0], part),
    ...(color !== undefined && { tint: color }),
    ...(file.glow && { glow: true }),
  };
}
