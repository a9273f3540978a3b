// The worker that decodes a picture file into plain pixels. The graphics card takes these as they are; any other kind of
// picture would block the page while it is converted.

export interface Packed {
  id: number;
  file: Blob;
}
export interface Unpacked {
  id: number;
  /** Missing for a file that is no picture. */
  pixels?: { data: Uint8ClampedArray<ArrayBuffer>; width: number; height: number };
}

function premultiply(data: Uint8ClampedArray): void {
  for (let i = 3; i < data.length; i += 4) {
    const alpha = data[i]!;
    if (alpha === 255) continue;
    data[i - 3] = (data[i - 3]! * alpha) / 255;
    data[i - 2] = (data[i - 2]! * alpha) / 255;
    data[i - 1] = (data[i - 1]! * alpha) / 255;
  }
}

async function unpack(file: Blob): Promise<Unpacked['pixels'] & {}> {
  const picture = await createImageBitmap(file);
  const { width, height } = picture;
  const context = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true })!;
  context.drawImage(picture, 0, 0);
  picture.close();
  const { data } = context.getImageData(0, 0, width, height);
  premultiply(data);
  return { data, width, height };
}

addEventListener('message', async ({ data: { id, file } }: MessageEvent<Packed>) => {
  const pixels = await unpack(file).catch(() => undefined);
  const answer: Unpacked = pixels ? { id, pixels } : { id };
  postMessage(answer, { transfer: pixels ? [pixels.data.buffer] : [] });
});
