#pragma once
// A trophy. The screen that shows it sets the event's logo, adds the screen's and the event's clips and effects, calls
// SetReferences, and then UpdateProgress in each frame with the seconds since the start.
#include <memory>
#include <string>
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"
#include "events/types.h"

namespace engine {
class Clip;
class ClipPlayer;
class ParticleSystem;
class Renderer;
class Sound;
class Sprite;
class Texture;
}  // namespace engine

class Cup3D : public engine::Component {
public:
    // How added clips or effects are combined with the model's own.
    enum class OverrideType { Default, Ovveride, Addictive };
    enum class EffectTpye { Animation, Particle, Sound, Shake };

    struct LogoMaterial {
        engine::Ref<engine::Renderer> renderer;
        int materialIndex = 0;
        std::string mainTexName, normalTexName;
    };
    struct PlayableAnimation {
        std::shared_ptr<engine::Clip> animation;
        float startAt = 0, duration = 0;  // seconds; a duration of 0 is the clip's length
    };
    struct PlayableEffect {
        EffectTpye effectType = EffectTpye::Animation;
        engine::Ref<engine::ClipPlayer> anim;  // if unset, this and `particle` are taken from the child `childName`
        engine::Ref<engine::ParticleSystem> particle;
        bool doesNotExsist = false;  // it wasn't found, and is skipped
        std::string childName, animName, soundName;
        bool isInBuild = true;  // the sound is the game's `soundName`, not `audioClip`
        bool useCupRenderAsShape = false;
        const engine::Sound* audioClip = nullptr;
        float shakeStrength = 0, shakeFrequency = 0;
        float startAt = 0, endAt = 0;  // seconds; an end of 0 or below: it doesn't end
    };
    struct AddedObject {
        engine::Ref<engine::SceneObject> original;
        std::string parentName;  // a path below the model
    };
    struct ExternalCupEffects {
        SpecialEventCup eventCupType = SpecialEventCup::None;  // None: for every cup
        OverrideType overrideType = OverrideType::Default;
        std::vector<PlayableEffect> effects;
        std::vector<AddedObject> objects;
    };

    // Set by the template
    SpecialEventCup cupType = SpecialEventCup::None;
    LogoMaterial logoMaterial;
    OverrideType animOverrideType = OverrideType::Default, effectsOverrideType = OverrideType::Default;
    std::vector<PlayableAnimation> cupSpecificAnimations;
    std::vector<PlayableEffect> cupSpecificEffects;
    float animDuration = 0;  // 0: the sum of its clips' lengths

    SpecialEventCup CupType() const { return cupType; }
    void SetupLogo(const std::shared_ptr<const engine::Sprite>& logo, const std::shared_ptr<engine::Texture>& normal);
    void SetupDefaultAnimations(const std::vector<PlayableAnimation>& defaults, OverrideType overrideType);
    void SetupOtherPlayableEffects(const std::vector<ExternalCupEffects>& others);
    void SetReferences();  // without any effect, UpdateProgress plays no clips either
    float GetAnimationsDuration() const;
    void UpdateProgress(float time);
    void StopAllEffects();

    void OnCreate() override;

private:
    struct Animation : PlayableAnimation {
        bool played = false;
    };
    struct Effect : PlayableEffect {
        bool played = false, stopped = false;
    };

    void AddObject(const AddedObject& added);
    bool Resolve(Effect& effect) const;
    void PlayDueAnimation(float time);
    static void Start(Effect& effect);
    static void End(Effect& effect);

    std::vector<Animation> animationsToPlay_;
    std::vector<Effect> effectsToPlay_;
    bool cupAnimsAdded_ = false, cupEffectsAdded_ = false;  // the model's own are in the lists
    bool shoulAddCupAnims_ = true, shoulAddCupEffects_ = true;
    bool referencesSet_ = false;
};

template <>
struct engine::EnumNames<Cup3D::OverrideType> {
    using T = Cup3D::OverrideType;
    static constexpr EnumName<T> names[] = {
        {"Default", T::Default}, {"Ovveride", T::Ovveride}, {"Addictive", T::Addictive}};
};
template <>
struct engine::EnumNames<Cup3D::EffectTpye> {
    using T = Cup3D::EffectTpye;
    static constexpr EnumName<T> names[] = {
        {"Animation", T::Animation}, {"Particle", T::Particle}, {"Sound", T::Sound}, {"Shake", T::Shake}};
};
