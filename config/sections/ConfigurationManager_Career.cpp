// The career's chapters, stages and prizes.
#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/snaps/CareerSnapsDownloadsManager.h"
#include "config/ConfigurationManager.h"

using namespace engine;

using Stage = std::shared_ptr<CareerStageData>;

static std::shared_ptr<CareerChapterUiData> ReadChapterUi(const ConfigurationManager& from, const Json& entry) {
    auto readView = [&](const char* key, Vector3& position, float& drag) {
        Vector4 view = from.ExtractVector4FromString(key, entry);
        position = {view.x, view.y, view.z};
        drag = view.w;
    };
    auto ui = std::make_shared<CareerChapterUiData>();
    ui->ID = from.ExtractIntFromDictionary("id", entry, 0);
    ui->chapterName = from.TextOrNothing("chapterName", entry);
    ui->FlagUiId = from.TextOrNothing("flagUiId", entry);
    ui->TextUiId = from.TextOrNothing("textUiId", entry);
    ui->tierLogoColor = from.ExtractColorFromString("tierLogoColor", entry).ToColor();
    ui->configurationId = from.ExtractIntFromDictionary("ConfigurationId", entry, 0);
    ui->stadiumOrientation =
        from.RequiredEnum<CareerChapterUiData::OrientationConfiguration>("StadiumOrientation", entry);
    ui->stadiumPosition = from.ExtractVector3FromString("StadiumPosition", entry);
    ui->stadiumEulerAngles = from.ExtractVector3FromString("StadiumEulerAngles", entry);
    readView("LowerViewPosition", ui->lowerViewPosition, ui->lowerViewDragPosition);
    readView("MainViewPosition", ui->mainViewPosition, ui->mainViewDragPosition);
    readView("NextStadiumViewPosition", ui->nextStadiumViewPosition, ui->nextStadiumDragPosition);
    readView("ComingSoonViewPosition", ui->comingSoonViewPosition, ui->comingSoonDragPosition);
    return ui;
}

static Stage ReadStage(const ConfigurationManager& from, const Json& entry) {
    auto text = [&](const char* key) { return from.TextOrNothing(key, entry); };
    auto number = [&](const char* key, int otherwise) { return from.ExtractIntFromDictionary(key, entry, otherwise); };
    auto stage = std::make_shared<CareerStageData>();
    stage->ID = number("id", 0);
    stage->stageName = text("stageName");
    stage->customTitleId = from.ExtractNullableString("customTitle", entry);
    stage->position = from.ExtractVector3FromString("position", entry);
    stage->scale = from.ExtractVector3FromString("scale", entry);
    stage->stageType = from.RequiredEnum<CareerStageTypes>("stageType", entry);
    stage->internalFee = number("customFee", 0);
    stage->internalPrize = 2 * stage->internalFee;
    stage->specialPrizeType = from.RequiredEnum<CareerPrizeTypes>("prizeType", entry);
    stage->specialPrizeID = text("prizeID");
    stage->specialPrizeAmount = number("prizeAmount", 0);
    stage->infoImageId = text("infoImageId");
    stage->infoTitleId = text("infoTitleId");
    stage->infoDescrId = text("infoDescrId");

    std::vector<int> scores;
    for (auto [key, otherwise] : {std::pair{"scoreBronze", 1}, {"scoreSilver", 10}, {"scoreGold", 20}})
        if (from.HasKey(key, entry)) scores.push_back(number(key, otherwise));
    stage->ParseStarsConfiguration(scores);
    if (from.HasKey("gamePlayJson", entry)) {
        stage->gameplayConfigJson = text("gamePlayJson");
        stage->parseGameplayConfiguration();
    }
    if (from.HasKey("botDiff", entry)) stage->AiSkillLevel = from.RequiredEnum<AISkillLevel>("botDiff", entry);
    return stage;
}

// The variant of a stage for this client version, or nullptr.
static Stage AlternativeFor(int clientVersion, const std::vector<Stage>* alternatives) {
    if (!alternatives) return nullptr;
    for (const Stage& alternative : *alternatives) {
        if (alternative->fromClientVersion > clientVersion || alternative->toClientVersion < clientVersion) continue;
        auto stage = std::make_shared<CareerStageData>(*alternative);
        stage->internalFee = alternative->entryFee();
        stage->internalPrize = alternative->winPrize();
        return stage;
    }
    return nullptr;
}

// The stages continue in further numbered sections, until one is missing.
std::vector<std::string> ConfigurationManager::CareerStageSections() const {
    std::vector<std::string> sections = {"careerStagesList"};
    std::string next = HasSection("careerStagesListOthers") ? "careerStagesListOthers" : "careerStagesListOthers1";
    while (latestConfiguration[next].IsList()) {
        sections.push_back(next);
        next = Str("careerStagesListOthers", sections.size());
    }
    return sections;
}

// Keeps the stars that the player has won.
void ConfigurationManager::ParseCareer() {
    CareerManager* career = CareerManager::Instance();
    if (!career || !HasSection("careerChaptersList")) return;

    CareerManager::Chapters chapters;
    ForEachEntry("careerChaptersList", [&](const Json& entry) {
        if (!IsNewEnough(entry, "clientMinVersion")) return;
        auto chapter = std::make_shared<CareerChapterData>();
        chapter->ID = ExtractIntFromDictionary("id", entry, 0);
        chapter->requiredStars = ExtractIntFromDictionary("requiredMedals", entry, 0);
        if (career->HasChapterData(chapter->ID)) chapter->stars = career->GetChapterData(chapter->ID)->stars;
        chapters.Add(chapter->ID, chapter);
    });

    CareerManager::ChapterUis chapterUis;
    ForEachEntry("careerChapterUI", [&](const Json& entry) {
        int id = ExtractIntFromDictionary("id", entry, 0);
        if (chapters.contains(id)) chapterUis.Add(id, ReadChapterUi(*this, entry));
    });

    OrderedMap<int, std::vector<Stage>> alternatives;
    ForEachEntryIfAny("careerStagesListAlternatives", [&](const Json& entry) {
        Stage stage = ReadStage(*this, entry);
        stage->fromClientVersion = ExtractIntFromDictionary("fromClientVersion", entry, stage->fromClientVersion);
        stage->toClientVersion = ExtractIntFromDictionary("toClientVersion", entry, stage->toClientVersion);
        alternatives[stage->ID].push_back(stage);
    });

    CareerManager::Stages stages;
    for (const std::string& section : CareerStageSections()) {
        ForEachEntry(section, [&](const Json& entry) {
            int id = ExtractIntFromDictionary("id", entry, 0);
            auto chapter = chapters.Get(ExtractIntFromDictionary("chapterId", entry, 0));
            if (!chapter) return;
            Stage stage = AlternativeFor(CurrentClientVersionId(), alternatives.Find(id));
            if (!stage) stage = ReadStage(*this, entry);
            stage->chapterID = chapter->ID;
            stage->stageIndexOfChapter = static_cast<int>(chapter->stages.size());
            stage->numIdx = static_cast<int>(stages.size()) + 1;
            if (career->HasStageData(id)) stage->stars = career->GetStageData(id)->stars;
            chapter->stages.push_back(stage);
            stages.Add(id, stage);
        });
    }

    CareerManager::Prizes prizes;
    ForEachEntry("careerRewardsList", [&](const Json& entry) {
        CareerPrizeData prize{RequiredText("id", entry), TextOrNothing("type", entry),
                              ExtractIntFromDictionary("objectId", entry, 0)};
        AddOnce(prizes, prize.prizeID, prize);
    });

    career->Initialize(chapters, stages, chapterUis, prizes);
    career->UpdateCareerStatus(-1, -1);
}

void ConfigurationManager::ParseCareerSnapsPackages() {
    careerSnapsPackages.clear();
    ForEachEntry("careerSnapsPackages", [&](const Json& entry) {
        AddOnce(careerSnapsPackages, RequiredText("spriteName", entry), TextOrNothing("packageName", entry));
    });
    if (auto* snaps = CareerSnapsDownloadsManager::Get()) snaps->RefreshLoadRequest();
}

std::string ConfigurationManager::GetCareerSnapPackageName(Key snapName) const {
    const std::string* package = careerSnapsPackages.Find(snapName);
    return package ? *package : "";
}

void ConfigurationManager::ParseEndlessInfiniteMatchesForCareer(bool& endlessInfiniteMatchesAreEnabled,
                                                                int& endlessInfiniteMatchesProductId) const {
    bool isConfigured = HasKey("enableEndlessInfiniteMatches", generalDictionary) &&
                        HasKey("endlessInfiniteMatchesProductId", generalDictionary);
    endlessInfiniteMatchesAreEnabled =
        isConfigured && ParseABTest("enableEndlessInfiniteMatches", generalDictionary, false);
    endlessInfiniteMatchesProductId =
        isConfigured ? ExtractIntFromDictionary("endlessInfiniteMatchesProductId", generalDictionary, 0) : 0;
}
