#pragma once
// Owns the pages and popups. To open a screen, call it with the name of the screen's object:
//     UIManager::Get()->GoToPage("MainPage");
//     UIManager::Get()->PushPopup("OptionsPopup");
// Signals of pages and popups are sent during these calls. Their handlers may call the manager again; they see the
// state that it has reached so far.
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "core/Manager.h"
#include "core/pool/PoolCollection.h"
#include "engine/scene/Event.h"
#include "engine/scene/Layers.h"

class TimeSource;
class UIBitmapTextField;
class UIButton;
class UIFlyer;
class UILayoutAndScaling;
class UINineSlice;
class UIPage;
class UIPopup;
class UIScroller;
class UITextField;
struct ScreenRatios;
enum class ScalingType;
namespace engine {
class Camera;
struct Touch;
}  // namespace engine

class UIManager : public Manager<UIManager> {
public:
    struct OnChangingPageEventArgs {
        std::string newPageName;
    };
    engine::Event<UIManager*, const OnChangingPageEventArgs&> OnChangingPage;  // old page hidden, new one not shown yet

    // Set by the scene
    engine::Ref<engine::SceneObject> pagesRoot;  // pages and popups are its children, from back to front
    bool dontDestroyOnLoad = false;
    // Whether to create a camera for touch widgets (ui/core): they are sprites, not part of a canvas.
    bool createCamera = true;
    engine::LayerMask uiLayers;  // what that camera draws
    int baseScreenWidth = 960, baseScreenHeight = 640;
    float pixelsPerUnit = 320;
    float maxDepth = 1;

    // ==== Pages

    UIPage* ActivePage() const { return activePage_; }
    UIPage* PreviousPage() const { return prevPage_; }
    UIPage* NextPage() const { return nextPage_; }  // the page that opens next; already set in the old page's onExit
    std::string ActivePageName() const;             // empty when there is none
    std::string PreviousPageName() const;

    void GoToPage(std::string_view name);  // an unknown name is an error, and leaves no page active
    void GoToPage(UIPage* page);
    UIPage* GetPage(std::string_view name) const;
    void AddPage(UIPage* page);
    void RemovePage(UIPage* page);

    void PauseCurrentPage();  // hides it without sending onExit
    void ResumeCurrentPage();

    bool CanGoBack() const { return !pagesStack_.empty(); }
    void GoBack();
    UIPage* PeekPreviousPageFromStack() const;
    UIPage* PopPreviousPageFromStack();

    // ==== Popups; a popup may be in the stack more than once

    UIPopup* FrontPopup() const;
    void PushPopup(UIPopup* popup);
    void PushPopup(std::string_view name) { PushPopup(NeededPopup(name)); }
    void EnqueuePopup(UIPopup* popup);  // puts it below all others: it shows when they have closed
    void EnqueuePopup(std::string_view name) { EnqueuePopup(NeededPopup(name)); }
    bool PopPopup();  // these return false when the popup isn't in the stack
    bool RemovePopupFromStack(UIPopup* popup);
    bool RemovePopupFromStack(std::string_view name) { return RemovePopupFromStack(GetPopup(name)); }
    bool BringPopupToFront(UIPopup* popup);
    bool BringPopupToFront(std::string_view name) { return BringPopupToFront(GetPopup(name)); }
    void ClearPopups();
    bool IsPopupInStack(const UIPopup* popup) const;
    bool IsPopupInStack(std::string_view name) const { return IsPopupInStack(GetPopup(name)); }
    UIPopup* GetPopup(std::string_view name) const;
    void AddPopup(UIPopup* popup);
    void RemovePopup(UIPopup* popup);  // out of the stack, too

    // ==== Touch widgets (ui/core), which are sprites that UICamera() draws: UIManager_Touch.cpp

    bool disableInputs = false;  // true: touch widgets ignore all touches

    engine::Camera* UICamera() const { return uiCamera_; }
    engine::Vector3 ScreenToWorld(engine::Vector2 screenPoint) const;
    UIButton* GetButton(engine::Vector2 screenPoint) const;  // the one that a finger there would press
    UIButton* GetFirstButtonUnder(engine::Vector2 screenPoint) const { return GetButton(screenPoint); }
    bool IsButtonUnder(engine::Vector2 screenPoint) const { return GetButton(screenPoint) != nullptr; }
    UIScroller* GetScroller(engine::Vector2 screenPoint) const;
    // Widgets add themselves here while they are enabled, and the manager updates them.
    void AddScroller(UIScroller* scroller);
    void RemoveScroller(UIScroller* scroller);
    void AddLayout(UILayoutAndScaling* layout);
    void RemoveLayout(UILayoutAndScaling* layout);
    void AddNineSlice(UINineSlice* nineSlice);
    void RemoveNineSlice(UINineSlice* nineSlice);
    void AddTextField(UITextField* textField);
    void RemoveTextField(UITextField* textField);
    void AddBitmapTextField(UIBitmapTextField* textField);
    void RemoveBitmapTextField(UIBitmapTextField* textField);
    ScreenRatios Ratios() const;
    engine::Vector3 GetScaling(ScalingType type, const engine::Vector3& scale = engine::Vector3::One()) const;
    static float screenDpi();  // estimated from the screen's size if the device doesn't know it

    // Small effects from pools. A pool is found by its id, by the name of its template, or by the template.
    uint32_t RegisterFlyerPrefab(UIFlyer& flyer, int poolSize = 0);
    uint32_t RegisterFlyer(UIFlyer& flyer, int poolSize = 0);  // a scene object; it becomes the first in its pool
    uint32_t GetFlyerID(std::string_view name) const;
    uint32_t GetFlyerID(const UIFlyer& flyer) const;
    std::vector<UIFlyer*> GetActiveFlyers(uint32_t id) const;
    std::vector<UIFlyer*> GetActiveFlyers(std::string_view name) const { return GetActiveFlyers(GetFlyerID(name)); }
    std::vector<UIFlyer*> GetActiveFlyers(const UIFlyer& flyer) const { return GetActiveFlyers(GetFlyerID(flyer)); }
    // `position` is relative to the manager's object. Returns nullptr if there is no such flyer.
    UIFlyer* PlayFlyer(uint32_t id, const engine::Vector3& position, const engine::Quaternion& rotation = {});
    UIFlyer* PlayFlyer(std::string_view name, const engine::Vector3& position, const engine::Quaternion& rotation = {});
    UIFlyer* PlayFlyer(const UIFlyer& flyer, const engine::Vector3& position, const engine::Quaternion& rotation = {});

    TimeSource* UITimeSource() const { return uiTimeSource_; }  // the clock of the scrollers; may be none

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    struct Finger {  // and what it touches
        engine::Ref<UIButton> button;
        engine::Ref<UIScroller> scroller;
        engine::Vector2 position;            // pixels; at the last update of its scroller
        engine::Vector2 lastStep, wholeWay;  // in the scroller's space
    };
    void UpdateScrollers();
    void UpdateScroller(Finger& finger, const engine::Touch& touch, float deltaTime);
    void UpdateFlyers();
    void UpdateButtons();
    void UpdateButton(Finger& finger, const engine::Touch& touch);
    void Press(Finger& finger, UIButton& button, const engine::Touch& touch) const;
    void Release(UIButton& button, engine::Vector2 screenPoint) const;
    void FindScreens();
    UIPopup* NeededPopup(std::string_view name) const;  // logs an error for an unknown name
    void SetNextPage(std::string_view name);
    void LeaveActivePage(std::string_view newPageName);
    void RememberPreviousPage(const UIPage& newPage);
    void EnterPage(UIPage& page);
    size_t PlaceInStack(const UIPopup* popup) const;  // of its topmost entry; the stack's size when there is none
    bool TakeFromStack(const UIPopup* popup);
    void SetFrontActive(bool active);  // the front popup, and those that show below a question
    static void HoldGame(UIPopup& popup);
    static void LetGameGo(UIPopup& popup);

    std::vector<engine::Ref<UIPage>> pages_, pagesStack_;  // the stacks' tops are at the end
    std::vector<engine::Ref<UIPopup>> popups_, popupsStack_;
    engine::Ref<UIPage> prevPage_, nextPage_, activePage_, pausedPage_;
    engine::Ref<engine::Camera> uiCamera_;
    engine::Ref<TimeSource> uiTimeSource_;

    std::vector<engine::Ref<UIScroller>> scrollers_;
    std::vector<engine::Ref<UILayoutAndScaling>> layouts_;
    std::vector<engine::Ref<UINineSlice>> nineSlices_;
    std::vector<engine::Ref<UITextField>> textFields_;
    std::vector<engine::Ref<UIBitmapTextField>> bmpTextFields_;
    Vosk::Pool::PoolCollection<UIFlyer> flyers_;
    std::array<Finger, 4> fingers_;
    engine::Vector2 screenSize_;  // of the last layout
};
