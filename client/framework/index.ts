// Adds the framework's members to the registry and to every node.

import './audio/audio-index.ts';
import './engine/engine-inject-node-event.ts';
import './engine/engine-inject-node-shortcut-retainer.ts';
import './net/http/tovrak-http.ts';
import './persist/storage.ts';
import './shared/gray/Gray.ts';
import './shared/utils/utils.ts';
import './ui/ui-root.ts';
