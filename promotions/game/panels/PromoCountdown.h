#pragma once
// The time that an offer has left, counted down on a label. It runs on real time, even while a popup pauses the game.

namespace engine {
class Text;
}

class PromoCountdown {
public:
    bool IsVisible() const { return isVisible_; }
    void Start(bool visible, double seconds);
    bool Refresh(engine::Text* label);  // call it every frame; true once, when the time has run out

private:
    bool isVisible_ = false;
    double endsAt_ = 0, nextRefresh_ = 0;  // real seconds since the start
};
