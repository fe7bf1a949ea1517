#pragma once
// Paints the blit rules of what one figure wears into its textures: prints, badges, tattoos, name and number. Several
// may share a texture, so after each change it works out what has to be painted again, and in which order.
#include <string>
#include <vector>

#include "customization/figure/CharacterCustomizationModelSO.h"

class CharacterCustomizationHandler;
namespace engine {
class Renderer;
}

class FigurePainter {
public:
    using Model = CharacterCustomizationModelSO;
    using Rule = Model::BlitRule;
    using Anchor = Model::PositionAnchorRule;

    // One rule on one of its targets.
    struct BlitInstanceData {
        const Rule* blitRule;
        const Rule::BlitInstance* target;
        engine::Rect destRect, srcRect;
    };

    explicit FigurePainter(CharacterCustomizationHandler& handler) : handler_(handler) {}

    void Reset();
    void EnableRulesOf(const Model& model);
    void DisableRulesOf(const Model& model);
    void ForgetRulesOf(const Model& model);  // before the model is freed

    // ==== A change of clothes: save the enabled rules, dress the figure, then call UpdateBlitsPreparation

    void SaveEnabledBlitRules() { lastRules_ = rules_; }
    void SaveEnabledPositionAnchorRules() { lastAnchors_ = anchors_; }
    // Call it when these material slots of the object (nullptr: all) have new materials: they are painted again.
    void CheckBlitClashesWithModifiedMaterials(const std::string& GOName, const std::vector<int>* modifiedMaterials);
    void UpdateBlitsPreparation(bool changedWriteInstances, bool updateImmediately);

    // ==== Painting

    void UpdateBlits(bool delayed);  // delayed, it rests for some frames after every 10 ms of work
    bool IsPainting() const { return !pending_.empty(); }
    void BlitInstance(const BlitInstanceData& data) const;
    void UnblitInstance(const Rule::BlitInstance& target) const;

private:
    using Rules = std::vector<const Rule*>;

    std::vector<BlitInstanceData> JobsOf(const Rule& rule) const;
    bool Overlaps(const Rule& rule, const Rule::BlitInstance& target) const;
    engine::Renderer* RendererOf(const Rule::BlitInstance& target) const;
    std::shared_ptr<engine::RenderTexture> NewTextureFor(const Rule& rule) const;
    void StartAnew(const Rule& rule);
    void RepaintAttachedTo(const std::vector<const Anchor*>& these, const std::vector<const Anchor*>& unlessIn);

    CharacterCustomizationHandler& handler_;
    Rules rules_, lastRules_, clashing_;
    std::vector<const Anchor*> anchors_, lastAnchors_;
    Rules pending_;             // in the order of painting
    float timeToWait_ = 0;      // seconds
    double secondsWorked_ = 0;  // since the last rest
};
