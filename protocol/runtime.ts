// What message classes that others generated expect to find.

import protobuf from 'protobufjs/light.js';
import { defineGlobalVar } from '#client/framework/shared/utils/global-vars.ts';

defineGlobalVar('customMinmal', protobuf);
