#pragma once
// The shop as a popup.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

enum class BagCategory;

class UIShopPopup : public engine::Component {
public:
    static inline engine::PerRun<BagCategory> SelectedBagCategory;  // the last that was chosen
    void OnNotEnoughSoftCurrency();
    static inline engine::PerRun<bool> buyingObject;  // a purchase is under way
    void OnNotEnoughHardCurrency();
    enum class State { NONE, MenuPage, HardCurrency, SoftCurrency, Bags, Balls };
    State currentState = State::NONE;
    static inline engine::PerRun<bool> fromMinigamesMenu;
    static inline engine::PerRun<bool> fromCustomizeBag, gotoBags, BagDiscountEnabled;
    static inline engine::PerRun<bool> FromBallsPanel, backToBallsPanel, FromSkillsPanel, backToSkillsPanel;
};
