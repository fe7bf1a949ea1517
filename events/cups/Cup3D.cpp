#include "events/cups/Cup3D.h"

#include "app/sound/GameAudioManager.h"
#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/Sound.h"
#include "engine/base/Log.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "stage/camera/CameraManager.h"
#include "stage/camera/CameraShake.h"

using namespace engine;

DESCRIBE_RECORD(Cup3D::LogoMaterial) {
    FIELDS(renderer, materialIndex, mainTexName, normalTexName);
}
DESCRIBE_RECORD(Cup3D::PlayableAnimation) {
    FIELDS(animation, startAt, duration);
}
DESCRIBE_RECORD(Cup3D::PlayableEffect) {
    FIELDS(effectType, anim, particle, childName, animName, soundName, isInBuild, useCupRenderAsShape, audioClip,
           shakeStrength, shakeFrequency, startAt, endAt);
}
DESCRIBE_RECORD(Cup3D::AddedObject) {
    FIELDS(original, parentName);
}
DESCRIBE_RECORD(Cup3D::ExternalCupEffects) {
    FIELDS(eventCupType, overrideType, effects, objects);
}
DESCRIBE(Cup3D) {
    FIELDS(cupType, logoMaterial, animOverrideType, cupSpecificAnimations, effectsOverrideType, cupSpecificEffects,
           animDuration);
}

template <class Playing, class Given>
static void AppendPlayables(std::vector<Playing>& list, const std::vector<Given>& more) {
    for (const Given& one : more) list.push_back({one});
}

// Returns whether to add clips or effects from outside. If they override the model's own, it removes those first.
template <class Playing>
static bool MakeRoomFor(Cup3D::OverrideType outside, Cup3D::OverrideType& own, std::vector<Playing>& list,
                        bool& ownAdded, bool& shouldAddOwn) {
    using Type = Cup3D::OverrideType;
    if (outside == Type::Default) return own != Type::Ovveride;
    if (outside != Type::Ovveride) return outside == Type::Addictive || own == Type::Default;
    if (std::exchange(ownAdded, false)) list.clear();
    own = Type::Default;
    shouldAddOwn = false;
    return true;
}

void Cup3D::OnCreate() {
    if (shoulAddCupAnims_ && !std::exchange(cupAnimsAdded_, true))
        AppendPlayables(animationsToPlay_, cupSpecificAnimations);
    if (shoulAddCupEffects_ && !std::exchange(cupEffectsAdded_, true))
        AppendPlayables(effectsToPlay_, cupSpecificEffects);
}

// ---- Setting it up

void Cup3D::SetupLogo(const std::shared_ptr<const Sprite>& logo, const std::shared_ptr<Texture>& normal) {
    const auto& [renderer, index, mainName, normalName] = logoMaterial;
    if (!logo || mainName.empty() || !renderer || !renderer->SharedMaterial(index)) return;
    Material& material = *renderer->OwnMaterial(index);
    if (!material.Has(mainName)) return;
    material.Set(mainName, logo->texture);
    material.SetTiling(mainName, {logo->uv.width, logo->uv.height}, {logo->uv.x, logo->uv.y});
    if (normal) material.Set(normalName, normal);
}

void Cup3D::SetupDefaultAnimations(const std::vector<PlayableAnimation>& defaults, OverrideType overrideType) {
    if (MakeRoomFor(overrideType, animOverrideType, animationsToPlay_, cupAnimsAdded_, shoulAddCupAnims_))
        AppendPlayables(animationsToPlay_, defaults);
}

void Cup3D::SetupOtherPlayableEffects(const std::vector<ExternalCupEffects>& others) {
    referencesSet_ = false;
    for (const ExternalCupEffects& other : others) {
        if (other.eventCupType != SpecialEventCup::None && other.eventCupType != cupType) continue;
        if (!MakeRoomFor(other.overrideType, effectsOverrideType, effectsToPlay_, cupEffectsAdded_,
                         shoulAddCupEffects_))
            continue;
        AppendPlayables(effectsToPlay_, other.effects);
        for (const AddedObject& added : other.objects) AddObject(added);
    }
}

// The copy is a child of the cup, and so is destroyed with it.
void Cup3D::AddObject(const AddedObject& added) {
    SceneObject* parent = added.parentName.empty() ? &Owner() : Owner().FindChild(added.parentName);
    if (!added.original || !parent) return;
    SceneObject& copy = *World::Clone(*added.original, parent);
    copy.SetName(added.original->Name());
    copy.SetLocalPosition({});
}

void Cup3D::SetReferences() {
    if (effectsToPlay_.empty()) return;
    referencesSet_ = true;
    for (Effect& effect : effectsToPlay_) {
        effect.played = effect.stopped = false;
        effect.doesNotExsist = effect.doesNotExsist || !Resolve(effect);
    }
}

bool Cup3D::Resolve(Effect& effect) const {
    const SceneObject* child = Owner().FindChild(effect.childName);
    switch (effect.effectType) {
        case EffectTpye::Animation:
            if (!effect.anim && child) effect.anim = child->Get<ClipPlayer>();
            return effect.anim;
        case EffectTpye::Particle:
            if (effect.particle) return true;
            effect.particle = child ? child->Get<ParticleSystem>() : nullptr;
            if (!effect.particle) {
                Log::Error(effect.childName + (child ? " Does not have a ParticleSystem" : " Does not exists"));
                return false;
            }
            if (auto* model = effect.useCupRenderAsShape ? Owner().GetBelow<MeshRenderer>(true) : nullptr) {
                effect.particle->SetModule(ParticleModule::Shape, true);
                effect.particle->surface = model;
            }
            return true;
        case EffectTpye::Sound:
            return effect.isInBuild ? GameAudioManager::Instance()->ExistClip(effect.soundName)
                                    : effect.audioClip != nullptr;
        case EffectTpye::Shake:
            break;
    }
    return true;
}

// ---- Playing

float Cup3D::GetAnimationsDuration() const {
    if (animDuration != 0) return animDuration;
    float sum = 0;
    for (const Animation& one : animationsToPlay_)
        sum += one.duration != 0 || !one.animation ? one.duration : one.animation->Length();
    return sum;
}

void Cup3D::UpdateProgress(float time) {
    if (!Get<ClipPlayer>() || !referencesSet_) return;
    PlayDueAnimation(time);
    for (Effect& effect : effectsToPlay_) {
        if (effect.doesNotExsist || time < effect.startAt) continue;
        if (effect.endAt > 0 && time >= effect.endAt) {
            if (!std::exchange(effect.stopped, true)) End(effect);
        } else if (!std::exchange(effect.played, true)) {
            Start(effect);
        }
    }
}

void Cup3D::PlayDueAnimation(float time) {
    Animation* due = nullptr;
    for (Animation& one : animationsToPlay_)
        if (one.animation && one.startAt <= time && (!due || one.startAt >= due->startAt)) due = &one;
    if (!due || std::exchange(due->played, true)) return;
    ClipPlayer& player = *Get<ClipPlayer>();
    const ClipState& clip = player.AddClip(due->animation);
    if (clip.IsPlaying()) return;
    player.Play(clip.Name());
    player.Sample();
}

static std::string SoundOf(const Cup3D::PlayableEffect& effect) {
    return effect.isInBuild ? effect.soundName : effect.audioClip->Name();
}

void Cup3D::Start(Effect& effect) {
    switch (effect.effectType) {
        case EffectTpye::Animation:
            if (!effect.anim->IsPlaying(effect.animName)) effect.anim->Play(effect.animName);
            break;
        case EffectTpye::Particle:
            if (!effect.particle->IsPlaying()) effect.particle->Play();
            break;
        case EffectTpye::Sound:
            if (!effect.isInBuild) GameAudioManager::Instance()->AddSound(effect.audioClip);
            GameAudioManager::Instance()->PlaySound(SoundOf(effect));
            break;
        case EffectTpye::Shake:
            CameraManager::Instance()->shake()->RandomShake(effect.shakeStrength, effect.shakeFrequency,
                                                            effect.endAt - effect.startAt);
    }
}

void Cup3D::End(Effect& effect) {
    switch (effect.effectType) {
        case EffectTpye::Animation:
            return effect.anim->Stop();
        case EffectTpye::Particle:
            return effect.particle->Stop();
        case EffectTpye::Sound:
            return GameAudioManager::Instance()->StopSound(SoundOf(effect));
        case EffectTpye::Shake:
            return CameraManager::Instance()->shake()->ResetShake();
    }
}

void Cup3D::StopAllEffects() {
    for (Effect& effect : effectsToPlay_) {
        if (effect.doesNotExsist) continue;
        if (effect.anim) effect.anim->Stop();
        if (effect.particle) {
            effect.particle->Stop();
            effect.particle->Clear();
        }
        if (effect.effectType == EffectTpye::Sound && effect.isInBuild) End(effect);
    }
}
