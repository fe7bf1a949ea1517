#pragma once
// Plays clips of content/animations by their names, one at a time or blending into each other.
//
//     <ClipPlayer clips="ToastItem; fx/Glow" clip="fx/Glow" automatic="true"/>
//
// A clip that plays once stops at its end and starts from the beginning the next time. One that holds its last pose
// still counts as playing, and its time runs on. An object that is deactivated while a clip plays takes its last pose.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Pose.h"

namespace engine {

class ClipPlayer;

// One clip as its player plays it.
class ClipState final : public Entity {
public:
    float speed = 1;  // 0 holds it, below 0 it goes backwards
    Wrap wrap;

    const std::string& Name() const { return clip_->Name(); }
    const std::shared_ptr<Clip>& GetClip() const { return clip_; }
    float Length() const { return clip_->Length(); }
    float Time() const { return static_cast<float>(time_); }  // seconds
    void SetTime(float seconds);                              // where it goes on, or will start
    float NormalizedTime() const { return clip_->Length() > 0 ? Time() / clip_->Length() : Time(); }
    void SetNormalizedTime(float lengths) { SetTime(clip_->Length() > 0 ? lengths * clip_->Length() : lengths); }
    bool IsPlaying() const { return playing_; }

private:
    friend class ClipPlayer;
    ClipState(std::shared_ptr<Clip> clip, ClipPlayer& player)
        : wrap(clip->WrapMode()), clip_(std::move(clip)), player_(player) {}
    bool IsOver() const;  // has reached its end, or its start when it goes backwards

    std::shared_ptr<Clip> clip_;
    ClipPlayer& player_;
    double time_ = 0, told_ = 0;     // events up to `told_` have been called
    float weight_ = 0, fading_ = 0;  // `fading_` is added to `weight_` each second
    bool playing_ = false;
    bool ended_ = false;  // has reached its end; Play() starts it from the beginning
};

class ClipPlayer : public Component {
public:
    bool automatic = false;  // the default clip plays whenever the object is activated
    bool unscaled = false;   // on unscaled time: goes on while the game is paused

    // Clips or files of clips. Without a default clip the first one counts as that.
    const std::vector<std::string>& ClipNames() const { return clipNames_; }
    void SetClipNames(const std::vector<std::string>& names);
    const std::string& DefaultClip() const { return defaultClip_; }
    void SetDefaultClip(const std::string& name);

    ClipState& AddClip(const std::shared_ptr<Clip>& clip);  // returns the existing state if the clip was added before
    // By the clip's own name, without folders; no name is the default clip. nullptr: there is none.
    ClipState* Find(std::string_view name = {}) const;
    const std::vector<std::unique_ptr<ClipState>>& Clips() const { return states_; }

    // False if there is no such clip or the object is inactive. All other clips stop, or fade out.
    bool Play(std::string_view name = {});
    bool CrossFade(std::string_view name, float seconds = 0.3f);
    bool IsPlaying() const;  // any clip
    bool IsPlaying(std::string_view name) const;
    void Stop();  // also goes back to the start; the pose stays
    void Stop(std::string_view name);
    void Rewind();  // to the start; what plays goes on from there, and the pose changes in the next frame
    void Rewind(std::string_view name);
    void Sample();                                             // sets the pose of the playing clips at once
    void Sample(std::string_view name, float normalizedTime);  // the pose of one clip, whether it plays or not

    void OnEnable() override;
    void OnDisable() override;
    static void UpdateAll();

private:
    friend class ClipState;
    bool Start(std::string_view name, float fadeSeconds);
    static void Stop(ClipState& state);
    void Advance(double seconds);
    void ApplyPose();

    std::vector<std::string> clipNames_;
    std::string defaultClip_;
    std::vector<std::unique_ptr<ClipState>> states_;
    Pose pose_{Pose::Rest::AsItIs};
    bool isShown_ = false;
    bool poseIsOld_ = false;
};

}  // namespace engine
