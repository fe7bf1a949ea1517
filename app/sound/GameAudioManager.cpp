#include "app/sound/GameAudioManager.h"

#include "app/GameManager.h"
#include "core/Order.h"
#include "core/TimeManager.h"
#include "engine/base/Random.h"
#include "match/GameplayManager.h"
#include "physics/targets/TargetsManager.h"

using engine::Random;

DESCRIBE(GameAudioManager, AudioManager) {
    type.CreateOrder(CreateRank::Sound);
}

static bool IsPractice() {
    GameManager* game = GameManager::Instance();
    return game && game->IsInPracticeGameplay();
}

// --- Music

bool GameAudioManager::PlayOffgameMusic() {
    if (GetLastMusic() == "interface") {
        // The music may still be fading out, for the practice behind a first login or for a match that ended at once.
        if (MusicsEnabled()) FadeMusicToValue(1.8f, STANDARD_MUSIC_VOLUME);
        return false;
    }
    FadeInMusic("interface", 4.5f, STANDARD_MUSIC_VOLUME, firstTimeForMusic_ ? 0 : Random::Shared().Range(0.0f, 35.0f));
    firstTimeForMusic_ = false;
    return true;
}

void GameAudioManager::PlayIngameMusic() {
    FadeOutMusic(IsPractice() ? 1.5f : 2.75f);
}

void GameAudioManager::LowerMusicVolume() {
    if (GetLastMusic() == "dunk_music") FadeMusicVolume(0.25f);
}

void GameAudioManager::RestoreMusicVolume() {
    if (GetLastMusic() == "dunk_music") RestoreMusicVolumeFade(1);
}

// --- The crowd

void GameAudioManager::Groan(std::string_view name, float volume) {
    lastGoalPostExultTime_ = TimeManager::time();
    PlaySound(name, volume);
}

void GameAudioManager::PlayGoalPostExultSoundSR(const engine::Vector3& ballPos, bool forced) {
    if (IsPractice() || (!forced && TimeManager::time() - lastGoalPostExultTime_ < 5)) return;
    if (forced) return Groan("oooh", 0.8f);
    TargetsManager* targets = TargetsManager::Get();
    if (!targets) return;
    for (const TargetBase* target : targets->GetActiveTargets())
        if (Distance(target->Owner().Position(), ballPos) < 1.1f) return Groan("oooh", 0.7f);
}

void GameAudioManager::Cheer(float volume) {
    int variant = Random::Shared().Range(0, 3);
    if (variant == prevExultRnd_) variant = Random::Shared().Range(0, 3);
    prevExultRnd_ = variant;
    PlaySound(engine::Str("courtyard_exult", variant), volume);
}

void GameAudioManager::PlayExultSound(bool forced) {
    double time = TimeManager::time();
    bool afterPost = time - lastGoalPostExultTime_ < 0.25f;
    if (IsPractice() || (!afterPost && !forced && time - lastExultTime_ < 4)) return;
    GameplayManager* match = GameplayManager::Get();
    bool penalty = match && match->GetStateData().gameType == GameType::PenaltyKicks;
    Cheer(afterPost || penalty ? 0.88f : forced ? 0.7f : 0.55f);
    lastExultTime_ = time;
}

void GameAudioManager::PlayExultSoundBad() {
    if (TimeManager::time() - lastExultTime_ >= 5) Cheer(0.55f);
}
