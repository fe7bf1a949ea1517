#include "ui/UIRoot.h"

#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "screens/match/ingame/UIIngamePage.h"

static const auto type = engine::Describe<UIRoot>("UIRoot").Field("IngamePage", &UIRoot::IngamePage);

static engine::PerRun<engine::Ref<UIRoot>> instance;

UIRoot* UIRoot::Instance() {
    return *instance;
}

void UIRoot::OnCreate() {
    *instance = this;
}
