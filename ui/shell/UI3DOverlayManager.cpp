#include "ui/shell/UI3DOverlayManager.h"

DESCRIBE(UI3DOverlayManager, UI3DManagerBase) {}
