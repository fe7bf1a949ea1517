#pragma once
// Friends, and gifts to and from them.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UIPlayWithFriendsPage : public engine::Component {
public:
    enum class Sections { playSection, sendGiftSection, inboxSection };

    static inline engine::PerRun<Sections> requestedSection;  // at the next show
    static inline engine::PerRun<Sections> prevSectionBeforeShop;
};
