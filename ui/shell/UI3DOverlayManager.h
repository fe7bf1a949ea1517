#pragma once
// Scenes over the pages, such as a cup that is presented.
#include "core/Manager.h"
#include "ui/shell/UI3DManagerBase.h"

class UI3DOverlayManager : public Manager<UI3DOverlayManager, UI3DManagerBase> {};
