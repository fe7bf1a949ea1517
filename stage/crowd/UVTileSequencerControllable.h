#pragma once
// Plays named ranges of a sheet's pictures, by setting "_Frame" of its renderer's material. Runs on engine::Time.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

namespace engine {
class Material;
}

class UVTileSequencerControllable : public engine::Component {
public:
    // What happens when an animation has ended. After the last one in the list, the next one is the first.
    enum class FillBehaviour {
        HoldEnd,
        Loop,
        GoToNext,
        GoToPrevious,
        GoToNextAndLoop,
        GoToPreviousAndLoop,
        ReversePreviousAndLoop,  // the previous one backwards, then the one before that for ever
        ForthAndBack,            // the next one, this one backwards, then the previous one for ever
    };
    struct UvAnimationData {
        std::string animationName;
        float startingFrame = 0, endingFrame = 0;
        float frameDuration = 0.1f;  // seconds
        bool doReverse = false;      // plays forwards, then backwards
        int internalLoops = 1;       // how often it runs before it counts as ended
    };
    struct OnAnimationCompletedEventArgs {
        std::string animationName;
        FillBehaviour nextFillBehaviour;
    };

    std::vector<UvAnimationData> AllUVAnimations;
    std::string autoStartAnimation;  // loops as soon as the component is enabled
    bool useSharedMaterial = false;
    bool logFrames = false;
    engine::Event<const OnAnimationCompletedEventArgs&> OnAnimationCompleted;

    // An animation that doesn't exist stops the player.
    void Play(std::string_view name, FillBehaviour fillBehaviour, bool reverseAll = false);
    void Play(int index, FillBehaviour fillBehaviour, bool reverseAll = false);
    void Play();  // goes on, or starts the first animation when none was chosen
    void Pause() { isPlaying_ = false; }
    bool IsPlaying() const { return isPlaying_; }
    void SetActualAnimation(std::string_view name);
    void SetActualAnimation(int index);

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    const UvAnimationData* Current() const;
    void Start(FillBehaviour fillBehaviour, bool reverseAll);
    void Rewind();
    bool Advance();  // by one picture; false at the end
    void EndAnimation();

    std::shared_ptr<engine::Material> material_;
    int currentAnimation_ = -1;
    bool isPlaying_ = false;
    double nextFrameTime_ = 0;
    bool forward_ = true;  // false in the second half of an animation with doReverse
    float currentFramePosition_ = 0;
    bool externalReverse_ = false;  // the whole animation plays backwards
    int currentInternalLoopsToDo_ = 0;
    FillBehaviour currentRequestedFillBehaviour_ = FillBehaviour::HoldEnd;
};

template <>
struct engine::EnumNames<UVTileSequencerControllable::FillBehaviour> {
    using enum UVTileSequencerControllable::FillBehaviour;
    static constexpr EnumName<UVTileSequencerControllable::FillBehaviour> names[] = {
        {"HoldEnd", HoldEnd},
        {"Loop", Loop},
        {"GoToNext", GoToNext},
        {"GoToPrevious", GoToPrevious},
        {"GoToNextAndLoop", GoToNextAndLoop},
        {"GoToPreviousAndLoop", GoToPreviousAndLoop},
        {"ReversePreviousAndLoop", ReversePreviousAndLoop},
        {"ForthAndBack", ForthAndBack}};
};
