type Curve = (t: number) => number;
type Family = 'quad' | 'cubic' | 'quart' | 'quint' | 'sine' | 'expo' | 'back' | 'elastic';
export type Easing = 'linear' | 'smooth' | `${Family}${'In' | 'Out' | 'InOut'}`;

const OVERSHOOT = 1.70158;
const PERIOD = 0.3;

/** The "In" curve of each family. "Out" and "InOut" are made from it. */
const BEGINNINGS: Record<Family, Curve> = {
  quad: (t) => t ** 2,
  cubic: (t) => t ** 3,
  quart: (t) => t ** 4,
  quint: (t) => t ** 5,
  sine: (t) => 1 - Math.cos((t * Math.PI) / 2),
  expo: (t) => (t === 0 ? 0 : 2 ** (10 * (t - 1))),
  back: (t) => t * t * ((OVERSHOOT + 1) * t - OVERSHOOT),
  elastic: (t) =>
    t === 0 || t === 1 ? t : -(2 ** (10 * (t - 1))) * Math.sin(((t - 1 - PERIOD / 4) * 2 * Math.PI) / PERIOD),
};

const curves: Record<string, Curve> = { linear: (t) => t, smooth: (t) => t * t * (3 - 2 * t) };
for (const [name, begin] of Object.entries(BEGINNINGS)) {
  const end: Curve = (t) => 1 - begin(1 - t);
  curves[`${name}In`] = begin;
  curves[`${name}Out`] = end;
  curves[`${name}InOut`] = (t) => (t < 0.5 ? begin(t * 2) / 2 : 0.5 + end(t * 2 - 1) / 2);
}

export const curveOf = (easing: Easing | Curve = 'linear'): Curve =>
  typeof easing === 'function' ? easing : curves[easing]!;
