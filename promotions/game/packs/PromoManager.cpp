#include "promotions/game/packs/PromoManager.h"

#include "app/GameManager.h"
#include "core/xml/XMLNode.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "promotions/game/packs/UIPromoPanelInterface.h"

DESCRIBE(PromoManager) {}

PromoManager* PromoManager::Instance() {
    return *engine::instanceOf<PromoManager>;
}

void PromoManager::OnCreate() {
    *engine::instanceOf<PromoManager> = this;
}

// ---- Windows

UIPromoPanelInterface* PromoManager::PanelNamed(Name name) {
    const auto* panel = Instance() ? Instance()->promoPanelDictionary.Find(name) : nullptr;
    return panel ? panel->Get() : nullptr;
}

bool PromoManager::ArePromoTriggerBtnsEnabled(Name name) const {
    const bool* enabled = promoBundleTriggerBtnsEnabled.Find(name);
    return !enabled || *enabled;
}

UIPromoPanelInterface* PromoManager::GetActivePromoPanel() const {
    for (const auto& [name, panel] : promoPanelDictionary)
        if (panel && panel->IsActive()) return panel;
    return nullptr;
}

void PromoManager::ShowPromoPanel(Name name) {
    if (UIPromoPanelInterface* panel = PanelNamed(name)) panel->OnShow();
}

void PromoManager::RemovePromoPanel(Name name) {
    if (UIPromoPanelInterface* panel = PanelNamed(name)) panel->OnHide();
}

void PromoManager::HideActivePromoPanel() {
    if (UIPromoPanelInterface* panel = Instance() ? Instance()->GetActivePromoPanel() : nullptr) panel->OnHide();
}

void PromoManager::RemoveAllPromoPanels() {
    if (!Instance()) return;
    for (const auto& [name, panel] : Instance()->promoPanelDictionary)
        if (panel) panel->OnHide();
}

// ---- Texts

void PromoManager::ParseConfigData(Name bundleName, const Vosk::XML::XMLNode& xmlNode) {
    Texts texts;
    for (const auto& child : xmlNode.children)
        texts.Set(child->tagName, child->cdata.empty() ? child->innerText : child->cdata);
    configDataDictionary_.Set(bundleName, std::move(texts));
}

PromoManager::Texts PromoManager::GetConfigData(Name name) const {
    const Texts* texts = configDataDictionary_.Find(name);
    return texts ? *texts : Texts();
}

std::string PromoManager::GetConfigData(Name name, Name id) const {
    const Texts* texts = configDataDictionary_.Find(name);
    const std::string* text = texts ? texts->Find(id) : nullptr;
    return text ? *text : "";
}

// ---- Buttons and pages that open a window

void PromoManager::ParseEntryPoints(Name bundleName, const Vosk::XML::XMLNode& xmlNode) {
    for (const auto& child : xmlNode.children) {
        if (child->tagName == "entrypoint_trigger")
            promoTriggerPointList_.emplace_back(bundleName, child->GetAttributeAsString("page"),
                                                child->GetAttributeAsInt("min"), child->GetAttributeAsInt("max"),
                                                child->GetAttributeAsInt("probability"));
        else if (child->tagName == "entrypoint_btn")
            entryPointBtnsDictionary_[bundleName].push_back(
                {child->GetAttributeAsString("placeholder"), child->GetAttributeAsString("btn", "default")});
    }
}

bool PromoManager::HasEntryPointBtn(Name promoId, Name placementName, PromoBtnData& promoBtnData) const {
    promoBtnData = {};
    const auto* buttons = entryPointBtnsDictionary_.Find(promoId);
    if (!buttons) return false;
    for (const PromoBtnData& button : *buttons)
        if (button.placeholder == placementName) return promoBtnData = button, true;
    return false;
}

bool PromoManager::HasEntryPointBtn(Name promoId, Name placementName) const {
    PromoBtnData ignored;
    return HasEntryPointBtn(promoId, placementName, ignored);
}

PromoManager::PromoBtnData PromoManager::GetPromoBtnData(Name promoId, Name placementName) const {
    PromoBtnData button;
    HasEntryPointBtn(promoId, placementName, button);
    return button;
}

void PromoManager::OnChangePage(Name pageName) {
    for (PromoTriggerPoint& point : promoTriggerPointList_)
        if (point.GetPromoId() == *GameManager::PromoPackName && point.OnTrigger(pageName))
            ShowPromoPanel(point.GetPromoId());
}
