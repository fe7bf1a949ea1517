#pragma once
// The board of news over the menus.
#include "engine/scene/Component.h"

class VazizoNewsfeed : public engine::Component {
public:
    static VazizoNewsfeed* Instance();  // none where there is no news

    bool isShowingNewsfeed() const;
    void DismissBoard();
};
