// The looks "grey" and "silhouette": the renderer's default batcher with an extra line in its shader.

import {
  colorBitGl,
  compileHighShaderGlProgram,
  DefaultBatcher,
  ExtensionType,
  extensions,
  generateTextureBatchBitGl,
  getBatchSamplersUniformGroup,
  roundPixelsBitGl,
  Shader,
  type BatcherOptions,
} from 'pixi.js';

/** Weights of red, green and blue for brightness. */
const LUMA = 'vec3(0.299, 0.587, 0.114)';
const LINES = {
  grey: { end: `finalColor.rgb = vec3(dot(finalColor.rgb, ${LUMA}));` },
  silhouette: { main: 'outColor = vec4(outColor.a);' },
};

const shaders = new Map<string, Shader>();

function shaderOf(look: keyof typeof LINES, maxTextures: number): Shader {
  const key = `${look} ${maxTextures}`;
  let shader = shaders.get(key);
  if (!shader) {
    const glProgram = compileHighShaderGlProgram({
      name: look,
      bits: [
        colorBitGl,
        generateTextureBatchBitGl(maxTextures),
        roundPixelsBitGl,
        { name: `${look}-bit`, fragment: LINES[look] },
      ],
    });
    shader = new Shader({ glProgram, resources: { batchSamplers: getBatchSamplersUniformGroup(maxTextures) } });
    shaders.set(key, shader);
  }
  return shader;
}

/** All shaders, to compile them at the start: compiling one at its first use would block the game. */
export const shadersToCome = (maxTextures: number): Shader[] => [
  new DefaultBatcher({ maxTextures }).shader, // shared by all default batchers
  ...(Object.keys(LINES) as (keyof typeof LINES)[]).map((look) => shaderOf(look, maxTextures)),
];

class GreyBatcher extends DefaultBatcher {
  constructor(options: BatcherOptions) {
    super(options);
    this.name = 'grey' as 'default';
    this.shader = shaderOf('grey', options.maxTextures!);
  }
}

class SilhouetteBatcher extends DefaultBatcher {
  constructor(options: BatcherOptions) {
    super(options);
    this.name = 'silhouette' as 'default';
    this.shader = shaderOf('silhouette', options.maxTextures!);
  }
}

extensions.add(
  { type: ExtensionType.Batcher, name: 'grey', ref: GreyBatcher },
  { type: ExtensionType.Batcher, name: 'silhouette', ref: SilhouetteBatcher },
);
