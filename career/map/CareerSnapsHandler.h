#pragma once
// Requests the packages with the pictures of the stages' cards, when the player comes near those stages.
#include <string>

#include "app/AssetBundleDownloadsManager.h"
#include "core/Manager.h"

class UITierItem;
struct CareerStageData;

class CareerSnapsHandler : public Manager<CareerSnapsHandler>, public AssetBundleDownloadsManager::IListener {
public:
    static CareerSnapsHandler* Instance() { return Get(); }

    void OnStartCareer();
    void DownloadSnapsForChapter(int chapterId);
    void OnShowCareer();
    void OnNextStage(const CareerStageData& nextStageData);
    void LoadSpecific(const std::string& pckName, UITierItem* caller);  // refreshes the last caller afterwards
    void UnloadAll();

    int GetPriority() const override { return 2; }
    void OnPackageLoadInRAMEnded(const std::string& packageName) override;

    void OnStart() override;
    void OnEnd() override;

private:
    static void ParseCareerSnapsPackages();

    engine::Ref<UITierItem> lastCaller_;
    std::string lastPckName_;
};
