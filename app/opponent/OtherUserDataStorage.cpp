#include "app/opponent/OtherUserDataStorage.h"

#include "app/GameManager.h"
#include "app/opponent/AIPlayerDatabase.h"
#include "app/opponent/BotData.h"
#include "app/opponent/BotProfileCreator.h"
#include "app/PlayerAvatars.h"
#include "app/PlayerData.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallObj.h"
#include "economy/balls/BallsManager.h"
#include "engine/base/Bytes.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "match/clock/TurnManager.h"
#include "net/ServerConnection.h"
#include "progression/achievements/MatchOutcome.h"
#include "protocol/user_data.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/menu/main/MenuActions.h"
#include "ui/shell/SpriteCacheManager.h"
#include "ui/UIRoot.h"

using namespace engine;
using AvatarSize = ServerConnection::AvatarUrlSizeTier;

DESCRIBE(OtherUserDataStorage) {}

// --- The opponent

static std::string NewGuid() {
    std::string guid = RandomGuid(Random::Shared());
    for (size_t place : {20, 16, 12, 8}) guid.insert(place, "-");
    return guid;
}

void OtherUserDataStorage::SetBotOpponent(const std::string& fakeAvatarId, std::string displayName, int botLevel,
                                          std::string_view difficulty, int levelLock) {
    const PlayerData* player = PlayerData::Instance();
    if (displayName.empty()) displayName = AIPlayerDatabase::GetRandomName(player ? player->userData.diplay_name : "");
    if (botLevel < 1) botLevel = BotProfileCreator::GetRandomBotLevel(levelLock);
    opponent_ = {.isBot = true,
                 .UserId = *ServerConnection::UseOfflineBackend && !fakeAvatarId.empty() ? fakeAvatarId : NewGuid(),
                 .FakeAvatarId = fakeAvatarId,
                 .RealDisplayName = displayName,
                 .FakeAvatarDisplayName = displayName,
                 .Level = botLevel,
                 .BotAvatarIndex = PlayerAvatars::RandomIndex(displayName),
                 .BotAiSkillLevel = BotData::SkillLevelOf(difficulty)};
    ForgetDetails();
}

void OtherUserDataStorage::SetRealOpponent(const std::string& userId, const std::string& fakeAvatarId,
                                           const std::string& displayName, const std::string& fakeDisplayName,
                                           int level) {
    ForgetDetails();
    if (opponent_ && !opponent_->isBot && opponent_->UserId == userId) return;
    opponent_ = {.UserId = userId,
                 .FakeAvatarId = fakeAvatarId,
                 .RealDisplayName = displayName,
                 .FakeAvatarDisplayName = fakeDisplayName,
                 .Level = level};
}

void OtherUserDataStorage::Clear() {
    opponent_.reset();
    ForgetDetails();
}

void OtherUserDataStorage::ForgetDetails() {
    matchOutcome_ = nullptr;
    userData_.Clear();
    userSprite_ = nullptr;
    serverRequestedUserId_ = serverRequestedSpriteId_ = "";
}

std::string OtherUserDataStorage::GetRealOpponentId() const {
    return opponent_ ? opponent_->UserId : "";
}

std::string OtherUserDataStorage::GetOpponentIdForServer() const {
    return CurrentOpponentHasFakeAvatar() && opponent_->isBot ? opponent_->FakeAvatarId : GetRealOpponentId();
}

std::string OtherUserDataStorage::GetOpponentIdForImage() const {
    if (!opponent_) return {};
    return opponent_->HasFakeAvatar() || opponent_->isBot ? opponent_->FakeAvatarId : opponent_->UserId;
}

std::string OtherUserDataStorage::GetOpponentDisplayName() const {
    if (!opponent_) return {};
    return opponent_->HasFakeAvatar() ? opponent_->FakeAvatarDisplayName : opponent_->RealDisplayName;
}

std::string OtherUserDataStorage::GetFakeAvatarId() const {
    if (!CurrentOpponentHasFakeAvatar() || !opponent_->isBot) return {};
    const int limit = ConfigurationManager::Instance()->GetFakeAvatarIdCharsLimit();
    return limit > 0 && std::ssize(opponent_->FakeAvatarId) > limit ? opponent_->FakeAvatarId.substr(0, limit) : "";
}

void OtherUserDataStorage::MatchEnded() {
    const EndGameResult& result = ServerConnection::Instance()->CurrentEndGameStatus;
    const GameManager& game = *GameManager::Instance();
    const bool isCareer = *GameManager::isInCareerMode;
    const UIIngamePage* display = UIRoot::Instance()->IngamePage;
    const auto& ball = BallsManager::Get()->CurrentBall;
    const PlayerCustomizationDataManager* equipment = PlayerCustomizationDataManager::Get();
    matchOutcome_ = std::make_shared<MatchOutcome>(
        MatchOutcome{.playerWon = result.GetGameWon(),
                     .tierId = game.CurrentTierId,
                     .gameplayMode = static_cast<int>(game.CurrentGameplay()),
                     .wasChallengeWithFriend = GameManager::IsFriendChallenge(),
                     .wasCareerMatch = isCareer,
                     .playerScore = result.playerPoints,
                     .opponentScore = result.opponentPoints,
                     .medalsWon = isCareer && game.CurrentCareerStageData ? game.CurrentCareerStageData->starsWon : 0,
                     .drawCount = display ? display->DrawCount() : 0,
                     .playerBallId = ball ? ball->BallData->id : 0,
                     .playerIsWoman = equipment && equipment->GetActiveGender() == CharacterFilterFlag::Female});
}

// --- The opponent's record

// nullptr before a match has ended.
static std::shared_ptr<const TierData> TierOf(const MatchOutcome* outcome) {
    return outcome ? ConfigurationManager::Instance()->tiersData.Get(outcome->tierId) : nullptr;
}

static int OpponentBallId() {
    constexpr int kBallSlot = 1;
    const PlayerCustomizationDataHolder* equipment = PlayerCustomizationDataHolder::Get();
    const std::vector<int>* worn = equipment ? equipment->GetOpponentDataList(kBallSlot) : nullptr;
    if (!worn || worn->empty()) return BallsManager::kFirstBallID;
    if (!BallsManager::Get()->GetBall(worn->front())) Log::Error("no ball");
    return worn->front();
}

BotRequiredInformations OtherUserDataStorage::BuildCurrentBotInfo() const {
    if (!opponent_) return {};
    return {.botName = GetOpponentDisplayName(),
            .botLevel = opponent_->Level,
            .botDifficulty = opponent_->BotAiSkillLevel,
            .botId = opponent_->HasFakeAvatar() ? opponent_->FakeAvatarId : opponent_->UserId,
            .botCountryCode = PlayerData::Instance()->userData.country_code,
            .botLastMatchScore = matchOutcome_ ? matchOutcome_->opponentScore : 0,
            .ballId = OpponentBallId()};
}

void OtherUserDataStorage::ComputeUserData() {
    if (!opponent_ || userData_ || !serverRequestedUserId_.empty()) return;
    // The local backend would answer with a player of its leaderboards, whose record fits another level.
    if (opponent_->isBot && (!opponent_->HasFakeAvatar() || *ServerConnection::UseOfflineBackend)) {
        if (const auto tier = TierOf(matchOutcome_.get()))
            userData_ = BotProfileCreator::GenerateFakeUserData(
                BuildCurrentBotInfo(), GameplayTypes{matchOutcome_->gameplayMode}, !matchOutcome_->playerWon, *tier);
        return;
    }
    serverRequestedUserId_ = GetOpponentIdForImage();
    if (!opponent_->isBot && opponent_->HasFakeAvatar())
        ServerConnection::Instance()->GetOpponentInfo(opponent_->UserId, opponent_->FakeAvatarId, true);
    else
        ServerConnection::Instance()->GetOpponentInfo(serverRequestedUserId_, true);
}

void OtherUserDataStorage::OnUserDataReceived(const vazizo::user_data& record) {
    if (serverRequestedUserId_.empty() || record.user_id != serverRequestedUserId_) return;
    ComputeUserDataResponse(record);
    serverRequestedUserId_.clear();
}

void OtherUserDataStorage::ComputeUserDataResponse(const vazizo::user_data& record) {
    userData_ = record;
    if (const auto tier = CurrentOpponentHasFakeAvatar() ? TierOf(matchOutcome_.get()) : nullptr)
        BotProfileCreator::ModifyFakeUserData(*userData_, BuildCurrentBotInfo(),
                                              GameplayTypes{matchOutcome_->gameplayMode}, !matchOutcome_->playerWon,
                                              *tier);
}

// --- The opponent's picture

bool OtherUserDataStorage::TryGetBotAvatar(std::string_view userId, Picture& sprite) const {
    const bool isHe = opponent_ && opponent_->isBot && !userId.empty() &&
                      (userId == opponent_->UserId || userId == opponent_->FakeAvatarId);
    sprite = isHe ? PlayerAvatars::Get(opponent_->BotAvatarIndex) : nullptr;
    return sprite != nullptr;
}

void OtherUserDataStorage::DownloadUserSprite() {
    if (Picture face; TryGetBotAvatar(GetRealOpponentId(), face)) return TakeSprite(face);
    if (!opponent_ || userSprite_ || !menus::HasInternet()) return;
    int size = ServerConnection::GetTextureSize(AvatarSize::Default);
    const std::string id = GetOpponentIdForImage();
    const std::string url = id.empty() ? ServerConnection::GetDefaultAvatarUrl()
                                       : ServerConnection::Instance()->GetAvatarUrl(id, size, AvatarSize::Default);
    RequestSprite(url, id.empty(), size);
}

void OtherUserDataStorage::RequestSprite(const std::string& url, bool isPermanent, int textureSize) {
    serverRequestedSpriteId_ = url;
    const Ref<OtherUserDataStorage> self = this;
    SpriteCacheManager::Instance()->GetSpriteFromCache(
        url, isPermanent ? SpriteCacheManager::PERMANENT_CATEGORY : SpriteCacheManager::TEMPORARY_CATEGORY, textureSize,
        [self](const Picture& sprite, const std::string& address) {
            if (self) self->OnOpponentImageReceived(sprite, address);
        },
        [self](const std::string& address) {
            if (self) self->OnOpponentImageFailedReceived(address);
        });
}

void OtherUserDataStorage::TakeSprite(const Picture& sprite) {
    userSprite_ = sprite;
    if (TurnManager* turns = TurnManager::Instance()) turns->SetOpponentAvatarSprite(sprite);
}

void OtherUserDataStorage::OnOpponentImageReceived(const Picture& sprite, const std::string& url) {
    if (!url.empty() && url == serverRequestedSpriteId_) TakeSprite(sprite);
}

// Ignores failures for earlier opponents.
void OtherUserDataStorage::OnOpponentImageFailedReceived(const std::string& url) {
    const std::string fallback = ServerConnection::GetDefaultAvatarUrl();
    if (url == serverRequestedSpriteId_ && url != fallback)
        RequestSprite(fallback, true, ServerConnection::GetTextureSize(AvatarSize::Default));
}
