#pragma once
// The game's texts. In Persian they run from right to left, with Persian digits, and what was aligned to the left is
// aligned to the right.
#include "engine/ui/Text.h"

class RtlTextEx : public engine::Text {
public:
    // Outlined texts; content that gives an outline sets it.
    bool hasOutline = false;
    void SetHasOutline(bool outline);
    void SyncOutlineFont();                            // a language may have another one for them
    void SetOutlineEnabled(bool enabled);              // remembers how wide it was
    void SetOutlineColor(const engine::Color& color);  // gives it one if it has none

    static bool IsCurrentLanguageRtl();
    static engine::TextAlignment MirrorHorizontalAlignment(engine::TextAlignment alignment) {
        return Mirrored(alignment);
    }
    // The alignment as designed, for languages from left to right. Taken once; clones take it over.
    engine::TextAlignment ltrAlignment = engine::TextAlignment::TopLeft;
    bool ltrAlignmentCaptured = false;
    void CaptureLtrAlignment();
    // In place of the mirrored one, if it is configured.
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
