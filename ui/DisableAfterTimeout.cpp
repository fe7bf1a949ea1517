#include "ui/DisableAfterTimeout.h"

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

DESCRIBE(DisableAfterTimeout) {}

void DisableAfterTimeout::Init(float timeout) {
    timer_ = engine::Time::Now();
    timeout_ = timeout;
}

void DisableAfterTimeout::OnFrame() {
    if (timer_ < 0 || engine::Time::Now() - timer_ <= timeout_) return;
    timer_ = -1;
    Owner().SetActive(false);
}
