#include "ui/shell/UI3DOverlayManager.h"

static const auto type = engine::Describe<UI3DOverlayManager, UI3DManagerBase>("UI3DOverlayManager");
