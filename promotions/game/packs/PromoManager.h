#pragma once
// An older way to offer packs: named windows, with their texts and the buttons and pages that open them. The game has
// no such windows.
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "promotions/game/packs/PromoTriggerPoint.h"

class UIPromoPanelInterface;
namespace Vosk::XML {
class XMLNode;
}

class PromoManager : public engine::Component {
public:
    using Name = const std::string&;
    using Texts = engine::OrderedMap<std::string, std::string>;
    struct PromoBtnData {
        std::string placeholder, btn;
    };

    static PromoManager* Instance();

    engine::OrderedMap<std::string, engine::Ref<UIPromoPanelInterface>> promoPanelDictionary;
    engine::OrderedMap<std::string, bool> promoBundleTriggerBtnsEnabled;

    bool IsPromoReady(Name name) const { return promoPanelDictionary.contains(name); }
    bool ArePromoTriggerBtnsEnabled(Name name) const;
    UIPromoPanelInterface* GetActivePromoPanel() const;

    // These do nothing without a manager, or without the window.
    static void ShowPromoPanel(Name name);
    static void RemovePromoPanel(Name name);
    static void HideActivePromoPanel();
    static void RemoveAllPromoPanels();

    void ParseConfigData(Name bundleName, const Vosk::XML::XMLNode& xmlNode);
    bool HasConfigData(Name name) const { return configDataDictionary_.contains(name); }
    Texts GetConfigData(Name name) const;
    std::string GetConfigData(Name name, Name id) const;

    void ParseEntryPoints(Name bundleName, const Vosk::XML::XMLNode& xmlNode);  // throws if a number can't be read
    bool HasEntryPointBtn(Name promoId, Name placementName) const;
    bool HasEntryPointBtn(Name promoId, Name placementName, PromoBtnData& promoBtnData) const;
    PromoBtnData GetPromoBtnData(Name promoId, Name placementName) const;
    void OnChangePage(Name pageName);

    void OnCreate() override;

private:
    static UIPromoPanelInterface* PanelNamed(Name name);

    engine::OrderedMap<std::string, Texts> configDataDictionary_;
    engine::OrderedMap<std::string, std::vector<PromoBtnData>> entryPointBtnsDictionary_;
    std::vector<PromoTriggerPoint> promoTriggerPointList_;
};
