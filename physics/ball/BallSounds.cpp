#include "physics/ball/BallSounds.h"

#include "app/sound/GameAudioManager.h"
#include "core/TimeManager.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/Vazizo.h"
#include "physics/ball/BallPhysics.h"
#include "stage/animation/AnimatorHandler.h"

using engine::AudioSource;
using engine::Random;

DESCRIBE(BallSounds) {
    FIELDS(kick, ground, pole, bar, block, softBlock, wall, wallExtraSound, targetCenter, targetBorder,
           targetNoBrokeCenter, targetNoBroke, gold, fireRing, net, hitTarget, thunder, playerSpatialBlend,
           opponentSpatialBlend);
    METHODS(OnHit);
}

static constexpr float kWeakShot = 17;  // m/s

static const StateData* Match() {
    GameplayManager* match = GameplayManager::Get();
    return match ? &match->GetStateData() : nullptr;
}

static bool IsPenalty() {
    return Match() && Match()->gameType == GameType::PenaltyKicks;
}

void BallSounds::OnCreate() {
    physics_ = Get<BallPhysics>();
    for (AudioSource*& source : ballSources_) source = Owner().AddComponent<AudioSource>();
}

void BallSounds::OnFrame() {
    if (nextUuhCheckTime_ < 0 || TimeManager::time() < nextUuhCheckTime_) return;
    nextUuhCheckTime_ = -1;
    if (!physics_->isGoal) GameAudioManager::Instance()->PlayGoalPostUuuhSoundFK();
}

// --- Playing

// With a keeper in the goal, both balls concern the player, so both sound near.
float BallSounds::Blend() const {
    bool near = physics_->isPlayerBall || (Match() && Match()->HasKeepers());
    return near ? playerSpatialBlend : opponentSpatialBlend;
}

AudioSource* BallSounds::FreeSource() const {
    for (AudioSource* source : ballSources_)
        if (source && !source->IsPlaying()) return source;  // there are none before the ball's first match
    return nullptr;
}

AudioSource* BallSounds::Play(const Sound* clip, float volume, bool loop) {
    AudioSource* source = FreeSource();
    if (!source) return nullptr;
    source->loop = loop;
    source->spatialBlend = Blend();
    source->SetVolume(volume);
    source->SetPitch(1);
    GameAudioManager::Instance()->Play3DSound(*source, clip);
    return source;
}

// The pitch is random, so that no two blows sound the same.
void BallSounds::PlayBlow(const Sound* clip, float volume) {
    if (AudioSource* source = Play(clip, volume)) source->SetPitch(pitches_.Range(0.93f, 1.07f));
}

bool BallSounds::SourceIsPlayingSound(const Sound* clip) const {
    for (const AudioSource* source : ballSources_)
        if (source && source->IsPlaying() && source->Clip() == clip) return true;
    return false;
}

void BallSounds::PlayThunder(int clip, bool loop, float volume, float offset) {
    if (clip >= static_cast<int>(thunder.size())) return;
    AudioSource* source = Play(thunder[static_cast<size_t>(clip)], volume, loop);
    if (source && source->IsPlaying()) source->SetOffset(offset);
    if (!source || !loop) return;
    thunderLoop_ = source;
    source->spatialBlend = 1;
    source->minDistance = 4;
    source->maxDistance = 300;
}

void BallSounds::StopThunderStart() {
    for (AudioSource* source : ballSources_)
        if (source && !thunder.empty() && source->Clip() == thunder.front()) source->Stop();
}

void BallSounds::StopThunderLoop() {
    if (!thunderLoop_) return;
    thunderLoop_->Stop();
    thunderLoop_->minDistance = 1;
    thunderLoop_->maxDistance = 500;
    thunderLoop_ = nullptr;
}

// --- Sounds of kicks and contacts

engine::Routine BallSounds::OnShot(float delay) {
    if (delay > 0) co_await engine::Seconds(delay);
    nextUuhCheckTime_ = -1;
    hasHitATarget_ = false;
    const PlayerShots* shots = physics_->shots;
    float strength = shots ? engine::Clamp01(shots->lastShot.strength) : 0.5f;
    if (!kick.empty())
        PlayBlow(kick[static_cast<size_t>(engine::RoundToInt(strength * static_cast<float>(kick.size() - 1)))], 1);
    auto* figure = shots && shots->striker ? shots->striker->Get<AnimatorHandler>() : nullptr;
    if (figure) figure->SetSpeed(1);
}

void BallSounds::OnHit(const BallHit& hit) {
    bool bonus = hit.thunderBonus || hit.goldBonus;
    switch (hit.colliderType) {
        case ColliderType::Ground:
            if (Dot(hit.relativeVelocity, hit.normal) < -1.5f && hit.relativeVelocity.y < -2.1f &&
                !SourceIsPlayingSound(ground))
                PlayBlow(ground, 0.7f);
            break;
        case ColliderType::Net:
            if (!physics_->firstNetHit) break;
            HitNet();
            if (bonus && physics_->isPlayerBall && !hasHitATarget_)
                GameAudioManager::Instance()->PlayGoalPostExultSoundSR(physics_->GetPosition(), true);
            break;
        case ColliderType::Target:
            HitTarget(hit);
            break;
        case ColliderType::Goalkeeper:
            if (Match() && Match()->HasKeepers())
                PlayBlow(hit.relativeVelocity.Length() < kWeakShot ? softBlock : block, 1);
            break;
        case ColliderType::Wall:
            HitWall(bonus);
            break;
        case ColliderType::Pole:
            if (physics_->GetVelocity().Length() >= 1) HitPole(hit, bonus);
            break;
        default:
            break;
    }
}

void BallSounds::HitNet() {
    int count = static_cast<int>(net.size());
    if (count == 0) return;
    bool again = lastNetSoundId_ >= 0 && count > 1;  // the same sound must not come twice in a row
    int id = Random::Shared().Range(0, again ? count - 1 : count);
    if (again && id >= lastNetSoundId_) ++id;
    lastNetSoundId_ = id;
    PlayBlow(net[static_cast<size_t>(id)], 1);
}

void BallSounds::HitTarget(const BallHit& hit) {
    bool inner = hit.targetPart == TargetPart::Inner;
    const Sound* clip = nullptr;
    if (!physics_->isPlayerBall)
        clip = hitTarget.empty()
                   ? nullptr
                   : hitTarget[static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(hitTarget.size())))];
    else if (hit.targetType == TargetType::AnimatedBullseye)
        clip = inner ? targetNoBrokeCenter : targetNoBroke;
    else
        clip = inner ? targetCenter : targetBorder;
    Play(clip, hit.thunderBonus ? 0.7f : 1);
    if (hit.thunderBonus) PlayThunderImpact();
    hasHitATarget_ = true;
}

void BallSounds::HitWall(bool bonus) {
    GameAudioManager* audio = GameAudioManager::Instance();
    if (bonus && physics_->isPlayerBall) audio->PlayGoalPostExultSoundSR(physics_->GetPosition(), true);
    PlayBlow(wall, 0.5f);
    if (IsPenalty() && physics_->isPlayerBall) audio->PlayGoalPostExultSoundFK();
    PlayWallHitExtra();
}

// Harder shots are more likely to make the crowd react.
void BallSounds::HitPole(const BallHit& hit, bool bonus) {
    PlayBlow(hit.point.y > Vazizo::kGoalHeight - 0.05f ? bar : pole, 1);
    GameAudioManager* audio = GameAudioManager::Instance();
    const StateData* match = Match();
    if (!match || match->gameType == GameType::MiniGame) return;
    if (match->gameType == GameType::PenaltyKicks) {
        if (physics_->isPlayerBall)
            audio->PlayGoalPostExultSoundFK();
        else
            nextUuhCheckTime_ = TimeManager::time() + 0.1f;
        return;
    }
    if (!physics_->isPlayerBall || !physics_->shots) return;
    float curve = match->playerInputs ? match->playerInputs->lastTouch.lateralInput : 0;
    float chance = 45 + 15 * physics_->shots->lastShot.strength + 0.1f * curve;
    if (!bonus && Random::Shared().Range(0.0f, 100.0f) >= chance) return;
    if (hasHitATarget_)
        audio->PlayGoalPostUuuhSoundFK();
    else
        audio->PlayGoalPostExultSoundSR(physics_->GetPosition(), bonus);
}
