// The two ways of showing a local offer.
#include <filesystem>

#include "app/GameManager.h"
#include "app/LocalizationManager.h"
#include "app/packages/AssetBundleManager2.h"
#include "app/packages/ContentPackage.h"
#include "config/ConfigurationManager.h"
#include "economy/goods/RezideDoVeda.h"
#include "engine/base/Log.h"
#include "engine/scene/Content.h"
#include "promotions/game/offers/OfflinePromoManager.h"
#include "promotions/game/panels/JuskPromoPanelInterface.h"
#include "promotions/game/panels/PromoPanelBuilder.h"
#include "promotions/game/panels/UIPromoGfx.h"
#include "promotions/game/VazizoPromotions.h"
#include "protocol/user_info_update.h"
#include "ui/UIRoot.h"

using namespace engine;

static bool FailLocalOffer(const std::string& reason) {
    Log::Warning("[OfflinePromo] " + reason);
    return false;
}

void OfflinePromoManager::OnAnswer(const std::string& productId, bool buys) {
    showingPromoId_.clear();
    RezideDoVeda* shop = RezideDoVeda::Instance();
    const bool lacksMoney = shop && buys && !shop->Purchase(productId) && shop->CanSell(productId);
    // The shop is open now, for the missing cash. The offer opens again as soon as the player is back.
    if (lacksMoney) GameManager::Instance()->showPromotionPopupTimer = -1;
}

bool OfflinePromoManager::ShowConfirmPopup(const Entry& entry) {
    UIRoot* root = UIRoot::Instance();
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!root || !root->popupPromoConfirm.Object()) return FailLocalOffer("popupPromoConfirm missing on UIRoot");
    if (!configuration) return FailLocalOffer("ConfigurationManager not ready");
    const UIRoot::Products goods = configuration->GetPromoPackItem(entry.ProductId);
    if (goods.empty()) return FailLocalOffer("No pack items for " + entry.ProductId);

    std::string title;
    if (const LocalizationManager* texts = LocalizationManager::Instance(); texts && !entry.TitleLocaleKey.empty())
        title = texts->GetLocaleString(entry.TitleLocaleKey);
    if (title.empty() || title == entry.TitleLocaleKey) title = entry.PromoId;

    const auto answer = [self = Ref<OfflinePromoManager>(this), productId = entry.ProductId](bool buys) {
        if (self) self->OnAnswer(productId, buys);
    };
    root->ShowPopupPromoConfirm(goods, 0, false, title, answer, entry.ProductId);
    showingIn_ = root->popupPromoConfirm.Object();
    return true;
}

bool OfflinePromoManager::ShowPanel(const Entry& entry) {
    if (!UIRoot::Instance() || !VazizoPromotions::Instance()) return false;
    const bool wasUnloaded = readyPanels_[entry.PromoId].WasSet() && !readyPanels_[entry.PromoId];
    if (loadAttempted_.insert(entry.PromoId).second || wasUnloaded) LoadAndRegister(entry);
    JuskPromoPanelInterface* panel = readyPanels_[entry.PromoId];
    if (!panel) return false;
    panel->OnShow();
    showingIn_ = &panel->Owner();
    return true;
}

void OfflinePromoManager::LoadAndRegister(const Entry& entry) {
    const SceneObject* data = LoadTemplate(entry.BundleFileName);
    JuskPromoPanelInterface* panel = data ? BuildPanel(entry, *data) : nullptr;
    readyPanels_.Set(entry.PromoId, panel);
    if (panel)
        VazizoPromotions::Instance()->AddPromoPanel(entry.PromoId, panel);
    else if (data)
        FailLocalOffer("Failed to instantiate panel for " + entry.PromoId);
    else
        FailLocalOffer(Str(entry.PromoId, " has no template in '", entry.BundleFileName, "': use ConfirmPopup"));
}

const SceneObject* OfflinePromoManager::LoadTemplate(const std::string& fileName) {
    if (fileName.empty()) return nullptr;
    if (const auto* loaded = loadedBundles_.Find(fileName)) return *loaded;

    const std::string path = std::filesystem::path(AssetBundles2::AssetBundleManager2::GetStreamingAssetsPath()) /
                             OfflinePromoConfig::LocalBundleFolder / fileName;
    std::error_code ignored;
    if (!std::filesystem::exists(path, ignored)) return FailLocalOffer("Bundle file not found: " + path), nullptr;
    if (!std::filesystem::is_directory(path, ignored))
        return FailLocalOffer("Loading the package failed: " + path), nullptr;

    std::string names;
    for (const PackageAsset& asset : ContentPackage(fileName, path).LoadAllAssets()) {
        if (asset.name == "data")
            return loadedBundles_.Set(fileName, Content::Template(Str("packages/", fileName, "/data"), asset.text));
        names += Str(names.empty() ? "" : ", ", asset.name);
    }
    FailLocalOffer(Str(fileName, " holds no object named \"data\", but: ", names.empty() ? "(none)" : names));
    return nullptr;
}

JuskPromoPanelInterface* OfflinePromoManager::BuildPanel(const Entry& entry, const SceneObject& data) {
    const Ref<JuskPromoPanelInterface> panel = PromoPanelBuilder::ProvidePanel(data, entry.PromoId);
    if (!panel) return nullptr;
    panel->SetPromoSystemId("Promotion");
    panel->SetOfferId(entry.PromoId);

    const SceneObject* original = PromoPanelBuilder::GraphicOf(data, true);
    UIPromoGfx* graphic = original ? PromoPanelBuilder::AddGraphic(*panel, *original, entry.PromoId) : nullptr;
    if (!graphic) return panel;
    graphic->SetupPrices(entry.ProductId);
    const auto answer = [self = Ref<OfflinePromoManager>(this), panel, productId = entry.ProductId](bool buys) {
        return [=](const std::string&, int = 0) {
            panel->OnClose();
            if (self) self->OnAnswer(productId, buys);
        };
    };
    graphic->SetupActions(answer(true), answer(true), answer(false), answer(true));
    return panel;
}
