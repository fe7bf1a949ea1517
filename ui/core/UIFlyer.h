#pragma once
// A small animated effect that the UI manager takes from a pool and plays at a point. When its clip has ended, it goes
// back to the pool.
#include "core/collections/IntrusiveList.h"
#include "core/pool/PoolCollection.h"
#include "core/Signal.h"

namespace engine {
class ClipPlayer;
class ClipState;
}  // namespace engine

class UIFlyer : public Vosk::Core::IntrusiveListNode<UIFlyer>, public Vosk::Pool::IPoolCollectionObject<UIFlyer> {
public:
    Vosk::Core::Signal onPlay, onEnd;  // pass the flyer

    void Play();  // also after a pause
    void Pause();
    void Stop();  // back to the pool
    void UpdateFlyer();

    void OnInstantiation() override;
    void OnRequested() override;
    void OnFreed() override;
    void OnEnd() override;

private:
    engine::ClipState* Clip();  // holds its last pose at the end
    void SetSpeed(float speed);

    engine::Ref<engine::ClipPlayer> flyerAnimation_;
    bool isPlaying_ = false, isPaused_ = false;
};
