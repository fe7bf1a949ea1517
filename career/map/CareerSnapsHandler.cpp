#include "career/map/CareerSnapsHandler.h"

#include <algorithm>

#include "app/packages/DynamicImageCacher.h"
#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/snaps/CareerSnapsDownloadsManager.h"
#include "career/snaps/CareerSnapsLocalLoader.h"
#include "career/tiers/UITierItem.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Type.h"

DESCRIBE(CareerSnapsHandler) {}

void CareerSnapsHandler::OnStart() {
    if (auto* downloads = CareerSnapsDownloadsManager::Get()) downloads->Subscribe(this);
}

void CareerSnapsHandler::OnEnd() {
    if (auto* downloads = CareerSnapsDownloadsManager::Get()) downloads->Unsubscribe(this);
}

void CareerSnapsHandler::ParseCareerSnapsPackages() {
    for (const auto& [id, stage] : CareerManager::Instance()->StagesData()) {
        const std::string* package = ConfigurationManager::Instance()->careerSnapsPackages.Find(stage->infoImageId);
        stage->packageName = package ? *package : "";
    }
    CareerSnapsLocalLoader::EnsureRegistered();
}

void CareerSnapsHandler::OnStartCareer() {
    ParseCareerSnapsPackages();
    const CareerManager* progress = CareerManager::Instance();
    const int reached = progress->GetStageData(progress->GetCurrentStageId())->chapterID;
    for (int id : progress->GetChapterIdsList())
        if (id <= reached) DownloadSnapsForChapter(id);
}

void CareerSnapsHandler::DownloadSnapsForChapter(int chapterId) {
    const auto chapter = CareerManager::Instance()->GetChapterData(chapterId);
    if (!chapter) return;
    std::vector<std::string> packages;
    for (const auto& stage : chapter->stages)
        if (std::ranges::count(packages, stage->packageName) == 0) packages.push_back(stage->packageName);
    CareerSnapsDownloadsManager::Get()->DownloadSpecific(packages);
}

void CareerSnapsHandler::OnShowCareer() {
    const CareerManager* progress = CareerManager::Instance();
    OnNextStage(*progress->GetStageData(progress->GetCurrentStageId()));
}

void CareerSnapsHandler::OnNextStage(const CareerStageData& nextStageData) {
    CareerSnapsDownloadsManager::Get()->LoadSpecific(nextStageData.packageName);
}

void CareerSnapsHandler::LoadSpecific(const std::string& pckName, UITierItem* caller) {
    if (CareerSnapsLocalLoader::IsPackageAvailableLocally(pckName)) {
        CareerSnapsLocalLoader::EnsureRegistered();
        return caller->RefreshForCareer();
    }
    lastCaller_ = caller;
    lastPckName_ = pckName;
    CareerSnapsDownloadsManager::Get()->LoadSpecific(pckName);
}

void CareerSnapsHandler::OnPackageLoadInRAMEnded(const std::string& packageName) {
    if (!lastCaller_ || packageName != lastPckName_) return;
    lastPckName_.clear();
    std::exchange(lastCaller_, nullptr)->RefreshForCareer();
}

void CareerSnapsHandler::UnloadAll() {
    CareerSnapsDownloadsManager::Get()->UnloadAll();
    for (const auto& [spriteName, package] : ConfigurationManager::Instance()->careerSnapsPackages)
        DynamicImageCacher::Get()->UnloadIfPresent(spriteName);
}
