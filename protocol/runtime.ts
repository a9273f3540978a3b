// The global variable with the protobuf runtime, which generated message classes of later bundles expect.

import protobuf from 'protobufjs/light.js';
import { defineGlobalVar } from '#client/framework/shared/utils/global-vars.ts';

defineGlobalVar('customMinmal', protobuf);
