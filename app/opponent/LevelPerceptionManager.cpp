#include "app/opponent/LevelPerceptionManager.h"

#include <algorithm>
#include <ranges>

#include "app/GameUtils.h"
#include "config/ConfigurationManager.h"
#include "engine/storage/Settings.h"
#include "social/friends/PlayWithFriendsManager.h"

using namespace engine;

DESCRIBE(LevelPerceptionManager) {
    METHODS(LoadConfigFromFile);
}

// The current time plus a second, so that a match that has just ended counts as a second old.
static int PerceptionNow() {
    return ToInt(GameUtils::GetCurrentUnixTimestamp() + 1);
}

void LevelPerceptionManager::Initialize() {
    records_.clear();
    LoadConfigFromFile();
    LoadPlayerPref();
}

void LevelPerceptionManager::LoadConfigFromFile() {
    if (const ConfigurationManager* configuration = ConfigurationManager::Instance())
        SetConfiguration(configuration->ParseLevelPerceptionConfiguration());
}

void LevelPerceptionManager::SetConfiguration(Configuration configuration) {
    config_ = std::move(configuration);
    std::ranges::stable_sort(config_.levelRanges, {}, &LevelRange::playerLevel);
}

std::string LevelPerceptionManager::ToString(const LevelSpan& span) {
    return Str("LevelDifference=", span.levelDifference, ", BaseVariation=", span.baseVariation);
}

std::string LevelPerceptionManager::ToString(const LevelRange& range) {
    std::string spans;
    for (const LevelSpan& span : range.levelSpans) spans += (spans.empty() ? "" : ", ") + ToString(span);
    return Str("LevelRange for player level ", range.playerLevel, ", levelSpans = [", spans, "]");
}

// --- Stored records

std::string LevelPerceptionManager::Data::Serialize() const {
    return Str(playerId, ":", realLevel, ",", variation, ",", utsMatch);
}

std::optional<LevelPerceptionManager::Data> LevelPerceptionManager::Data::Deserialize(std::string_view text) {
    const std::vector<std::string> parts = Split(text, ':');
    if (parts.size() < 2) return {};
    Data data{.playerId = parts[0]};
    std::vector<std::string> numbers = Split(parts[1], ',');
    numbers.resize(3);
    Parse(numbers[0], data.realLevel);
    Parse(numbers[1], data.variation);
    Parse(numbers[2], data.utsMatch);
    return data;
}

bool LevelPerceptionManager::IsAliveRecord(const Data& data) const {
    return int64_t{PerceptionNow()} - data.utsMatch < config_.maxTimePeriod;
}

bool LevelPerceptionManager::IsExpiring(const Data& data) const {
    return config_.maxTimePeriod * 0.9f <= static_cast<float>(PerceptionNow() - data.utsMatch);
}

void LevelPerceptionManager::LoadPlayerPref() {
    for (const std::string& text : Split(Settings::Shared().GetText(PP_LEVEL_PERCEPTION_ALTERED_USER_KEY), ';'))
        if (const auto data = Data::Deserialize(text); data && IsAliveRecord(*data)) records_[data->playerId] = *data;
}

void LevelPerceptionManager::SavePlayerPrefs() const {
    if (records_.empty()) return;
    std::vector<Data> alive;
    for (const auto& [id, data] : records_)
        if (IsAliveRecord(data)) alive.push_back(data);
    std::ranges::stable_sort(alive, {}, &Data::utsMatch);
    std::string text;
    for (const Data& data : alive | std::views::reverse | std::views::take(std::max(config_.maxDataOnDisk, 0)))
        text += (text.empty() ? "" : ";") + data.Serialize();
    Settings::Shared().SetText(PP_LEVEL_PERCEPTION_ALTERED_USER_KEY, text);
    Settings::Shared().Save();
}

// --- New records

const LevelPerceptionManager::LevelRange* LevelPerceptionManager::GetLevelRangeForLevel(int level) const {
    auto above = std::ranges::upper_bound(config_.levelRanges, level, {}, &LevelRange::playerLevel);
    return above != config_.levelRanges.begin() ? &above[-1] : nullptr;
}

// A span with a positive difference applies from that difference on, one with a negative difference only below it.
int LevelPerceptionManager::GetVariation(const LevelRange& range, int levelDifference) {
    int variation = 0;
    if (levelDifference > 0) {
        for (const LevelSpan& span : range.levelSpans) {
            if (span.levelDifference > levelDifference) break;
            if (span.levelDifference > 0) variation = span.baseVariation;
        }
    } else {
        for (const LevelSpan& span : range.levelSpans | std::views::reverse) {
            if (span.levelDifference <= levelDifference) break;
            if (span.levelDifference < 0) variation = span.baseVariation;
        }
    }
    return variation;
}

bool LevelPerceptionManager::GeneratePlayerData(const std::string& playerId, int playerLevel, int referenceLevel,
                                                Data& data) const {
    const LevelRange* range = GetLevelRangeForLevel(playerLevel);
    const int variation = range ? GetVariation(*range, playerLevel - referenceLevel) : 0;
    if (variation != 0) data = {playerId, playerLevel, variation, ToInt(GameUtils::GetCurrentUnixTimestamp())};
    return variation != 0;
}

bool LevelPerceptionManager::OnMatchWithPlayer(const std::string& playerId, int playerLevel, int referenceLevel) {
    const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    if (config_.maxDataInRam == 0 || (friends && friends->IsFriend(playerId))) return false;
    if (const Data* known = records_.Find(playerId); known && !IsExpiring(*known) && known->variation < 1) return true;
    records_.erase(playerId);
    Data data;
    if (!GeneratePlayerData(playerId, playerLevel, referenceLevel, data)) return false;
    records_[playerId] = data;
    if (std::ssize(records_) > config_.maxDataInRam)
        records_.erase(std::string(
            std::ranges::min_element(records_, {}, [](const auto& entry) { return entry.second.utsMatch; })->first));
    SavePlayerPrefs();
    return true;
}

void LevelPerceptionManager::RemovePlayer(const std::string& playerId) {
    if (config_.maxDataInRam != 0) records_.erase(playerId);
}

// --- The shown level

int LevelPerceptionManager::GetVisiblePlayerLevel(const std::string& playerId, int currentLevel) const {
    const Data* data = records_.Find(playerId);
    if (!data) return currentLevel;
    const int now = PerceptionNow(), remaining = config_.maxTimePeriod - (now - data->utsMatch);
    if (remaining < 0) return currentLevel;
    return data->realLevel +
           LevelInterpolationLogic(currentLevel, now, data->realLevel, data->variation, data->utsMatch, remaining);
}

int LevelPerceptionManager::LevelInterpolationLogic(int currentLevel, int currentTime, int originalLevel, int variation,
                                                    int variationTime, int remaining) const {
    const auto elapsed = static_cast<float>(currentTime - variationTime),
               period = static_cast<float>(config_.recoveryPeriod);
    if (variation > 0 || elapsed <= 0) return variation;
    const int recovered = period > 0 ? variation - ToInt(elapsed / period * variation) : 0;
    if (elapsed <= period) return recovered;
    const int gained = currentLevel - originalLevel;
    if (gained <= 0) return 0;
    const int caughtUp = ToInt((elapsed - period) / (remaining + elapsed - period) * gained);
    return std::min(std::max(caughtUp, recovered), gained);
}
