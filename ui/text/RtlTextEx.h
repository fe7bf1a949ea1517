#pragma once
// The game's texts. In Persian they run from right to left, with Persian digits, and what was aligned to the left is
// aligned to the right.
#include "engine/ui/Text.h"

class RtlTextEx : public engine::Text {
public:
    // Whether the text has an outline. Set automatically if content gives an outline width.
    bool hasOutline = false;
    void SetHasOutline(bool outline);
    void SyncOutlineFont();                            // a language may have another font for outlined texts
    void SetOutlineEnabled(bool enabled);              // remembers how wide it was
    void SetOutlineColor(const engine::Color& color);  // gives it one if it has none

    static bool IsCurrentLanguageRtl();
    static engine::TextAlignment MirrorHorizontalAlignment(engine::TextAlignment alignment) {
        return Mirrored(alignment);
    }
    // The designed alignment, for left-to-right languages. Captured once; clones copy it.
    engine::TextAlignment ltrAlignment = engine::TextAlignment::TopLeft;
    bool ltrAlignmentCaptured = false;
    void CaptureLtrAlignment();
    // Used instead of the mirrored alignment, if it is configured.
    engine::TextAlignment rtlAlignment = engine::TextAlignment::TopRight;
    bool rtlAlignmentConfigured = false;
    void ConfigureRtlAlignment(engine::TextAlignment alignment);
    void ApplyLanguageAlignment();
    void UpdateText() { ApplyLanguageAlignment(); }  // shaping and layout follow by themselves
    void SyncLanguageLayout();                       // after another language was chosen

    void OnCreate() override;
    void OnEnable() override;

private:
    float defaultOutlineWidth_ = -1;  // below 0: not known yet
};
