// Measures the current speed of this machine. Times from two runs can only be compared if this figure is the same.

const ROUNDS = 5;

function work(): number {
  const began = performance.now();
  const words = Array.from({ length: 200_000 }, (_, i) => `${(i * 7919) % 100_003}`);
  const sorted = words.sort();
  if (JSON.parse(JSON.stringify(sorted)).length !== words.length) throw new Error('nothing was done');
  return performance.now() - began;
}

const times = Array.from({ length: ROUNDS }, work).sort((a, b) => a - b);
console.log(`the machine, ms for a fixed piece of work: ${times[ROUNDS >> 1]!.toFixed(0)}`);
