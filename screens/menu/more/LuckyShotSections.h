#pragma once
// The parts of the lucky shot's popup. Each has a look for the free shot and one for the golden shot.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Text;
class UIImage;
}  // namespace engine

class ConfigurableSection : public engine::Component {
public:
    void SetupForFree() { Dress(false); }
    void SetupForPremium() { Dress(true); }

private:
    virtual void Dress(bool premium) = 0;
};

class HeaderSection : public ConfigurableSection {
public:
    engine::Ref<engine::UIImage> titleBg, subtitleBg;
    engine::Ref<engine::Text> subtitleText;
    engine::Color titleFree, titlePremium, subtitleFree, subtitlePremium;

private:
    void Dress(bool premium) override;
};

class TitleSection : public ConfigurableSection {
public:
    engine::Ref<engine::SceneObject> star1, star2;
    engine::Ref<engine::Text> line1, line2;

private:
    void Dress(bool premium) override;
};

class PlayButtonSection : public ConfigurableSection {
public:
    engine::Ref<engine::SceneObject> shotNumberLabel;
    engine::Ref<engine::Text> line1, line2, shotNumberText;

private:
    void Dress(bool premium) override;
    void OfferPack();
};

class BackgroundSection : public ConfigurableSection {
public:
    engine::Ref<engine::SceneObject> premium, free;

private:
    void Dress(bool isPremium) override;
};

// The prize of one ring of the target.
class PrizeUiData : public engine::Component {
public:
    engine::Ref<engine::UIImage> prizeImage, stroke;
    engine::Ref<engine::Text> prizeText;
    engine::Ref<engine::SceneObject> collected, notCollected, targetInner;
};

class PrizeSection : public ConfigurableSection {
public:
    std::vector<engine::Ref<PrizeUiData>> prizes;  // from the inner ring outwards
    engine::Color textFree, textPremium, strokeFree, strokePremium;

private:
    void Dress(bool premium) override;
};
