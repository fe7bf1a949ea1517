#pragma once
// The developers' overlay: a log, texts and markers that any code can place, the frame rate, graphs and a few cheats.
// The key D brings its instruments up. Only development builds keep it; elsewhere its static calls do nothing.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"

class DebugGraph;
namespace engine {
class InputField;
class Text;
}  // namespace engine

class UIDebugPage : public engine::Component {
public:
    using Object = engine::Ref<engine::SceneObject>;
    using Label = engine::Ref<engine::Text>;

    static inline engine::PerRun<bool> ENABLE_DEBUG, SHOW_DEBUG{true}, SHOW_CHEATS_BTNS{true};
    static inline engine::PerRun<bool> SHOW_DEBUG_FPS_TEXT{true}, SHOW_DEBUG_RTT_TEXT{true};
    static inline engine::PerRun<bool> DEBUG_STATS_ENABLED,
        UpdateRTTDebugEnabled;  // the graphs are updated; the round trips' graph is shown
    static inline engine::PerRun<bool> RawRttEnabled{true}, LerpRttEnabled{true};
    static inline engine::PerRun<float> MAX_RTT{350};  // milliseconds at the top of that graph
    static constexpr int MAX_LOG_LINES = 18;

    // Set by the scene
    Object Instruments, CheatBtns, DebugPlaceholderInputs, FPSStuff, RTTStuff, RTTObject;
    Object DebugPlaceholderBlue, DebugPlaceholderRed, DebugPlaceholderGreen, DebugPlaceholderViolet;
    Label DebugText, DebugTextRed, DebugTextGreen, DebugTextPurple, DebugTextWhite, DebugTextVersion;
    Label RTTText, FPSText, RTTTop;
    engine::Ref<engine::InputField> DebugInputField;
    engine::Ref<DebugGraph> rawGraph, lerpGraph, fpsGraph;

    // ==== Log and texts, for any code
    static void Log(const std::string& strText, bool force = false);
    static void ClearLog();
    static void ShowDebugText(const std::string& strText, float fDuration);
    static void ShowDebugTextRed(const std::string& strText) { Write(&UIDebugPage::DebugTextRed, strText); }
    static void ShowDebugTextGreen(const std::string& strText) { Write(&UIDebugPage::DebugTextGreen, strText); }
    static void ShowDebugTextPurple(const std::string& strText) { Write(&UIDebugPage::DebugTextPurple, strText); }
    static void ShowDebugPlaceholderBlue(engine::Vector3 kPos) { Mark(&UIDebugPage::DebugPlaceholderBlue, kPos); }
    static void ShowDebugPlaceholderRed(engine::Vector3 kPos) { Mark(&UIDebugPage::DebugPlaceholderRed, kPos); }
    static void ShowDebugPlaceholderGreen(engine::Vector3 kPos) { Mark(&UIDebugPage::DebugPlaceholderGreen, kPos); }
    static void ShowDebugPlaceholderViolet(engine::Vector3 kPos) { Mark(&UIDebugPage::DebugPlaceholderViolet, kPos); }
    static void SetActiveDebugPlaceholderInputs(bool bValue);
    static void ShowInputText(const std::string& strText);
    static void ShowRTTText(const std::string& strText);

    // ==== Buttons
    void ToggleInstruments();
    void ToggleWhiteText();
    void OnClearLogs() { ClearLog(); }
    void OnCheatLevelClick();
    void OnIncrementFBLikeClick();
    void OnCalibrationsClick();
    void OnQualityClick(int iQuality) { SetQuality(iQuality); }
    void ToggleGraphs();
    void ToggleUpdateFPS_Graphic();
    void ToggleRTTVisual_Click();
    void IncreaseMaxRTT_Click() { ChangeMaxRTT(50); }
    void DecreaseMaxRTT_Click() { ChangeMaxRTT(-50); }
    void Signal_UseDebugRTTRelease_RawEnabled();
    void Signal_UseDebugRTTRelease_LerpEnabled();

    static void SetQuality(int eType);            // 0, the best, to 3
    static void SetResolution(float fDownscale);  // per cent fewer pixels each way
    void ResetRTTDebug();

    void OnStart() override;
    void OnFrame() override;

private:
    static UIDebugPage* Page();
    static bool Write(Label UIDebugPage::* label, const std::string& text);
    static void Mark(Object UIDebugPage::* marker, engine::Vector3 position);
    engine::Routine HideTextAfter(float seconds);
    void CountFrame();
    void SampleRoundTrips();
    void ChangeMaxRTT(float by);

    int logLines_ = 0, logShowings_ = 0, frameCount_ = 0;
    float frameTime_ = 0, sinceRttSample_ = 0;
};
