#include "customization/figure/painting/FigurePainter.h"

#include "app/Translate.h"
#include "core/math/RectExtensions.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/figure/FigureDresser.h"
#include "customization/figure/MaterialSharer.h"
#include "customization/figure/painting/TextToTexture.h"
#include "customization/figure/painting/TextureBlitter.h"
#include "customization/Lists.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Time.h"
#include "engine/text/Unicode.h"
#include "stage/render/RenderTextureGenerator.h"

static constexpr double kPaintingSpell = 0.010;  // seconds of work before a rest
static constexpr float kPaintingRest = 0.166f;
static constexpr int kSideWithoutPicture = 128;  // pixels
static constexpr int kPaintAnisotropy = 2;

// --- Enabling rules

void FigurePainter::Reset() {
    for (Rules* rules : {&rules_, &lastRules_, &clashing_, &pending_}) rules->clear();
    anchors_.clear();
    lastAnchors_.clear();
}

void FigurePainter::EnableRulesOf(const Model& model) {
    if (model.BlitRulesList.empty()) return;
    for (const Rule& rule : model.BlitRulesList)
        if (Overlap(rule.applicableForCharacters, handler_.ThisCharacter) &&
            !IsAmong(handler_.disabledRuleGroups, rule.ruleGroupId))
            AppendOnce(rules_, &rule);
    for (const Anchor& anchor : model.PositionAnchorRulesList) AppendOnce(anchors_, &anchor);
}

void FigurePainter::DisableRulesOf(const Model& model) {
    for (const Rule& rule : model.BlitRulesList) std::erase(rules_, &rule);
    for (const Anchor& anchor : model.PositionAnchorRulesList) std::erase(anchors_, &anchor);
}

void FigurePainter::ForgetRulesOf(const Model& model) {
    for (const Rule& rule : model.BlitRulesList)
        for (Rules* rules : {&lastRules_, &clashing_, &pending_}) std::erase(*rules, &rule);
    for (const Anchor& anchor : model.PositionAnchorRulesList) std::erase(lastAnchors_, &anchor);
}

// --- Where a rule paints

std::vector<FigurePainter::BlitInstanceData> FigurePainter::JobsOf(const Rule& rule) const {
    auto jobOn = [&](const Rule::BlitInstance& target) -> BlitInstanceData {
        if (!rule.customRects) return {&rule, &target, {0, 0, 1, 1}, {0, 0, 1, 1}};
        return {&rule, &target, target.useSpecificDestRect ? target.instanceSpecificBlitRect : rule.destRect,
                rule.sourceRect};
    };
    std::vector<BlitInstanceData> jobs;
    if (!rule.attachToPosition) {
        for (const Rule::BlitInstance& target : rule.blitInstances) jobs.push_back(jobOn(target));
        return jobs;
    }
    for (const Anchor* anchor : anchors_) {
        if (anchor->ruleTag != rule.positionAnchorRuleTag) continue;
        engine::Rect& place = jobs.emplace_back(jobOn(anchor->blitInstance)).destRect;
        place = RectExtensions::Scale(place, anchor->blitRectScaleFactor, anchor->blitRectScaleFactor, {});
        place = RectExtensions::RePositionOnPivot(place, anchor->blitRectCenter, rule.positionAnchorPivot);
    }
    return jobs;
}

bool FigurePainter::Overlaps(const Rule& rule, const Rule::BlitInstance& target) const {
    return std::ranges::any_of(JobsOf(rule),
                               [&](const BlitInstanceData& job) { return job.target->IsSameTarget(target); });
}

engine::Renderer* FigurePainter::RendererOf(const Rule::BlitInstance& target) const {
    const engine::SceneObject* object = handler_.Owner().FindBelow(target.goName);
    return object ? object->Get<engine::Renderer>() : nullptr;
}

// --- What has to be painted

void FigurePainter::CheckBlitClashesWithModifiedMaterials(const std::string& GOName,
                                                          const std::vector<int>* modifiedMaterials) {
    for (const Rule* rule : lastRules_)
        for (const BlitInstanceData& job : JobsOf(*rule))
            if (job.target->goName == GOName &&
                (!modifiedMaterials || IsAmong(*modifiedMaterials, job.target->destMaterialIdx)))
                AppendOnce(clashing_, rule);
}

void FigurePainter::RepaintAttachedTo(const std::vector<const Anchor*>& these,
                                      const std::vector<const Anchor*>& unlessIn) {
    for (const Anchor* anchor : these)
        for (const Rule* rule : rules_)
            if (rule->attachToPosition && rule->positionAnchorRuleTag == anchor->ruleTag && !IsAmong(unlessIn, anchor))
                AppendOnce(pending_, rule);
}

// Clears the rule's targets, and queues every rule that paints on them.
void FigurePainter::StartAnew(const Rule& rule) {
    for (const BlitInstanceData& job : JobsOf(rule)) {
        UnblitInstance(*job.target);
        for (const Rule* other : rules_)
            if (Overlaps(*other, *job.target)) AppendOnce(pending_, other);
    }
}

void FigurePainter::UpdateBlitsPreparation(bool changedWriteInstances, bool updateImmediately) {
    // Rules that an earlier pass hasn't painted yet stay in the list.
    std::erase_if(pending_, [&](const Rule* rule) { return !IsAmong(rules_, rule); });
    for (const Rule* rule : rules_)
        if (!IsAmong(lastRules_, rule) || (changedWriteInstances && rule->writeText)) AppendOnce(pending_, rule);
    for (const Rule* rule : std::exchange(clashing_, {}))
        if (IsAmong(rules_, rule)) AppendOnce(pending_, rule);
    RepaintAttachedTo(lastAnchors_, anchors_);
    RepaintAttachedTo(anchors_, lastAnchors_);

    for (const Rule* rule : lastRules_)
        if (!IsAmong(rules_, rule)) StartAnew(*rule);
    for (size_t i = 0; i < pending_.size(); ++i) StartAnew(*pending_[i]);  // the list grows meanwhile

    std::ranges::stable_sort(pending_, {}, &Rule::blitPriority);
    timeToWait_ = 0;
    if (updateImmediately) UpdateBlits(false);
}

// --- Painting

void FigurePainter::UpdateBlits(bool delayed) {
    if (delayed && pending_.empty()) return;
    timeToWait_ -= engine::Time::Delta();
    while (!pending_.empty()) {
        if (delayed && timeToWait_ > 0) return;
        const double start = engine::Time::SinceStartup();
        for (const BlitInstanceData& job : JobsOf(*pending_.front())) BlitInstance(job);
        pending_.erase(pending_.begin());
        if (!delayed) continue;
        secondsWorked_ += engine::Time::SinceStartup() - start;
        if (secondsWorked_ > kPaintingSpell)
            timeToWait_ = static_cast<float>(std::exchange(secondsWorked_, 0)) + kPaintingRest;
    }
    timeToWait_ = 0;
    handler_.Dresser().CheckRuntimeMaterialSharingObjects();
}

std::shared_ptr<engine::RenderTexture> FigurePainter::NewTextureFor(const Rule& rule) const {
    const engine::Texture* picture = rule.blitTexture.get();
    const int width = picture ? picture->Width() : kSideWithoutPicture;
    const int height = picture ? picture->Height() : kSideWithoutPicture;
    const int side = std::max(width, height) < rule.renderTextureMinSquare ? rule.renderTextureMinSquare : width;

    const std::vector<std::string>& groups = handler_.renderTextureGeneratorGroups;
    const auto* generator = RenderTextureGenerator::Get();
    int granted = side;
    if (generator && !groups.empty()) {
        const int group = std::clamp(rule.renderTextureGeneratorGroupId, 0, static_cast<int>(groups.size()) - 1);
        granted = generator->GenerateRenderTexture(side, groups[group], -1, -1)->Width();
    }
    // Mipmaps whatever the group says: figures are seen from near and far.
    using engine::Texture;
    auto texture = std::make_shared<engine::RenderTexture>(granted, granted, false,
                                                           Texture::Options{.mipmaps = Texture::kAllSizes});
    if (picture) texture->SetWrap(picture->WrapMode());
    texture->SetFilter(Texture::Filter::Linear, kPaintAnisotropy);
    return texture;
}

static void SetUpBlitMaterial(engine::Material& material, const FigurePainter::Rule& rule) {
    using Kind = FigurePainter::Rule::ParameterType;
    material.Set("_Color", rule.tint);
    material.Set("_SpecularColor", rule.specular);
    for (const auto& parameter : rule.customParameters) {
        if (parameter.type == Kind::Color) material.Set(parameter.name, parameter.myColor);
        if (parameter.type == Kind::Float) material.Set(parameter.name, parameter.myFloat);
        if (parameter.type == Kind::Int) material.Set(parameter.name, parameter.myInt);
        if (parameter.type == Kind::Texture) material.Set(parameter.name, parameter.myTexture);
    }
}

void FigurePainter::BlitInstance(const BlitInstanceData& data) const {
    const Rule& rule = *data.blitRule;
    const std::string& property = data.target->destMaterialTextureName;
    engine::Renderer* renderer = RendererOf(*data.target);
    engine::Material* material = renderer ? renderer->OwnMaterial(data.target->destMaterialIdx).get() : nullptr;
    if (!FigureMaterials::ShaderHasTextureProperty(material, property)) return;

    std::shared_ptr<engine::RenderTexture> canvas = FigureMaterials::GetMaterialRenderTexture(material, property);
    const bool isNew = !canvas;
    if (isNew) {
        canvas = NewTextureFor(rule);
        FigureMaterials::SetMaterialTexture(material, property, canvas);
    }
    if (rule.blitTexture) {
        if (rule.blitMaterial) SetUpBlitMaterial(*rule.blitMaterial, rule);
        TextureBlitter::Blit(canvas.get(), rule.blitTexture, data.destRect, data.srcRect, rule.blitMaterial.get(),
                             rule.blitPriority <= 0);
    }
    const std::vector<std::string>& texts = handler_.GetWritingInstances();
    const int text = rule.writeInstanceRef;
    if (rule.writeText && handler_.textToTextureUtility && text >= 0 && text < std::ssize(texts)) {
        const bool isNameless = CharacterCustomizationManager::IsDefaultName(texts[text]);
        handler_.textToTextureUtility->RenderText(
            {.renderTexture = canvas,
             .text = engine::UpperLetters(isNameless ? Translate("gender_selected_none") : texts[text]),
             .textPosition = rule.textPosition,
             .textDefinition = rule.textDefinition});
    }
    if (auto* sharer = renderer->Get<MaterialSharer>(); sharer && isNew) sharer->OnMaterialChanged();
}

void FigurePainter::UnblitInstance(const Rule::BlitInstance& target) const {
    const engine::Renderer* renderer = RendererOf(target);
    if (!renderer) return;
    const auto material = renderer->SharedMaterial(target.destMaterialIdx);
    TextureBlitter::DiscardBlits(
        FigureMaterials::GetMaterialRenderTexture(material.get(), target.destMaterialTextureName).get());
}
