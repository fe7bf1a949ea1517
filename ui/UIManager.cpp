#include "ui/UIManager.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "core/Order.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/scene/World.h"
#include "ui/UIPage.h"
#include "ui/UIPopup.h"

using engine::Camera;
using engine::Ref;
using engine::SceneObject;
using engine::World;

DESCRIBE(UIManager) {
    type.CreateOrder(CreateRank::UIManager);
    FIELDS(pagesRoot, dontDestroyOnLoad, createCamera, uiLayers, baseScreenWidth, baseScreenHeight, pixelsPerUnit,
           maxDepth, disableInputs);
    METHODS(ActivePageName);
    type.Method("GoToPage", static_cast<void (UIManager::*)(std::string_view)>(&Self::GoToPage));
    METHODS(GoBack);
    type.Method("PushPopup", static_cast<void (UIManager::*)(std::string_view)>(&Self::PushPopup));
    METHODS(PopPopup, ClearPopups);
}

template <class T>
static std::string NameOf(const Ref<T>& screen) {
    return screen ? screen->Owner().Name() : std::string();
}

template <class T>
static T* FindByName(const std::vector<Ref<T>>& screens, std::string_view name) {
    for (const Ref<T>& screen : screens)
        if (screen && screen->Owner().Name() == name) return screen;
    return nullptr;
}

template <class T>
static void AddOnce(std::vector<Ref<T>>& screens, T* screen) {
    if (screen && std::find(screens.begin(), screens.end(), screen) == screens.end()) screens.emplace_back(screen);
}

void UIManager::OnCreate() {
    uiTimeSource_ = Owner().Get<TimeSource>();
    if (dontDestroyOnLoad) World::Keep(Owner());
    FindScreens();
}

void UIManager::FindScreens() {
    if (!pagesRoot) return;
    for (SceneObject* child : pagesRoot->Children()) {
        AddPage(child->Get<UIPage>());
        AddPopup(child->Get<UIPopup>());
    }
}

void UIManager::OnEnable() {
    if (!createCamera) return;
    std::string name = "uiCamera_" + Owner().Name();
    SceneObject* known = World::Find(name);
    uiCamera_ = known ? known->Get<Camera>() : nullptr;
    if (!uiCamera_) {
        SceneObject* object = World::Create(name);
        object->SetPosition(Owner().Position());
        object->SetRotation(Owner().Rotation());
        if (dontDestroyOnLoad) World::Keep(*object);
        uiCamera_ = object->AddComponent<Camera>();
        uiCamera_->orthographic = true;
        uiCamera_->clear = engine::CameraClear::Depth;
        uiCamera_->order = std::numeric_limits<float>::max();
        uiCamera_->nearPlane = 0;
    }
    uiCamera_->mask = uiLayers;
    uiCamera_->orthographicSize = static_cast<float>(baseScreenHeight) * 0.5f / pixelsPerUnit;
    uiCamera_->farPlane = maxDepth;
}

void UIManager::OnDisable() {
    if (uiCamera_) uiCamera_->Owner().DestroyNow();
}

// --- Pages

std::string UIManager::ActivePageName() const {
    return NameOf(activePage_);
}
std::string UIManager::PreviousPageName() const {
    return NameOf(prevPage_);
}
UIPage* UIManager::GetPage(std::string_view name) const {
    return FindByName(pages_, name);
}
void UIManager::AddPage(UIPage* page) {
    AddOnce(pages_, page);
}
void UIManager::RemovePage(UIPage* page) {
    std::erase(pages_, page);
}

void UIManager::GoToPage(std::string_view name) {
    ResumeCurrentPage();
    SetNextPage(name);
    prevPage_ = activePage_;
    LeaveActivePage(name);
    if (name.empty()) return;  // no page is wanted
    UIPage* page = GetPage(name);
    if (!page) return engine::Log::Error(engine::Str("there is no page '", name, "'"));
    activePage_ = page;
    RememberPreviousPage(*page);
    EnterPage(*page);
}

void UIManager::GoToPage(UIPage* page) {
    if (!page || !page->IsAlive()) return;
    std::string name = page->Owner().Name();
    ResumeCurrentPage();
    SetNextPage(name);
    prevPage_ = activePage_;
    RememberPreviousPage(*page);
    LeaveActivePage(name);
    if (std::find(pages_.begin(), pages_.end(), page) == pages_.end()) return;
    activePage_ = page;
    EnterPage(*page);
}

// Of several pages with the name, the last one.
void UIManager::SetNextPage(std::string_view name) {
    for (const Ref<UIPage>& page : pages_)
        if (page && page->Owner().Name() == name) nextPage_ = page;
}

void UIManager::LeaveActivePage(std::string_view newPageName) {
    if (activePage_) activePage_->onExit.Invoke(activePage_);
    if (activePage_) activePage_->Owner().SetActive(false);  // a page that onExit has opened is hidden, too
    activePage_ = nullptr;
    OnChangingPage.Invoke(this, {std::string(newPageName)});
}

void UIManager::RememberPreviousPage(const UIPage& newPage) {
    if (!newPage.hasBackButton || !prevPage_ || !prevPage_->keepInStack) return;
    std::erase(pagesStack_, prevPage_);
    pagesStack_.push_back(prevPage_);
}

void UIManager::EnterPage(UIPage& page) {
    page.Owner().SetActive(true);
    page.onEnter.Invoke(&page);
}

void UIManager::PauseCurrentPage() {
    if (!activePage_) return;
    activePage_->Owner().SetActive(false);
    pausedPage_ = activePage_;
}

void UIManager::ResumeCurrentPage() {
    if (!pausedPage_ || pausedPage_ != activePage_) return;
    std::exchange(pausedPage_, nullptr)->Owner().SetActive(true);
}

void UIManager::GoBack() {
    if (!CanGoBack()) return;
    bool keptInStack = activePage_ && activePage_->keepInStack;
    GoToPage(PopPreviousPageFromStack());
    if (keptInStack) PopPreviousPageFromStack();  // the page just left
}

UIPage* UIManager::PeekPreviousPageFromStack() const {
    return pagesStack_.empty() ? nullptr : pagesStack_.back().Get();
}

UIPage* UIManager::PopPreviousPageFromStack() {
    UIPage* page = PeekPreviousPageFromStack();
    if (!pagesStack_.empty()) pagesStack_.pop_back();
    return page;
}

// --- Popups

UIPopup* UIManager::GetPopup(std::string_view name) const {
    return FindByName(popups_, name);
}
void UIManager::AddPopup(UIPopup* popup) {
    AddOnce(popups_, popup);
}

void UIManager::RemovePopup(UIPopup* popup) {
    while (RemovePopupFromStack(popup)) {
    }
    std::erase(popups_, popup);
}

UIPopup* UIManager::FrontPopup() const {
    return popupsStack_.empty() ? nullptr : popupsStack_.back().Get();
}

void UIManager::HoldGame(UIPopup& popup) {
    TimeManager* time = TimeManager::Instance();
    if (!popup.pausesGame || !time) return;
    ++popup.holds_;
    time->MasterSource()->Pause();
}

void UIManager::LetGameGo(UIPopup& popup) {
    TimeManager* time = TimeManager::Instance();
    if (popup.holds_ == 0 || !time) return;
    --popup.holds_;
    time->MasterSource()->Resume();
}

UIPopup* UIManager::NeededPopup(std::string_view name) const {
    UIPopup* popup = GetPopup(name);
    if (!popup) engine::Log::Error(engine::Str("there is no popup '", name, "'"));
    return popup;
}

void UIManager::PushPopup(UIPopup* popup) {
    if (!popup) return;
    if (!popup->isQuestion) SetFrontActive(false);
    popupsStack_.emplace_back(popup);
    HoldGame(*popup);
    popup->Owner().SetActive(true);
}

void UIManager::EnqueuePopup(UIPopup* popup) {
    if (!popup) return;
    if (popupsStack_.empty()) return PushPopup(popup);
    popupsStack_.insert(popupsStack_.begin(), popup);
    HoldGame(*popup);
}

bool UIManager::PopPopup() {
    return RemovePopupFromStack(FrontPopup());
}

size_t UIManager::PlaceInStack(const UIPopup* popup) const {
    for (size_t i = popupsStack_.size(); popup && i-- > 0;)
        if (popupsStack_[i] == popup) return i;
    return popupsStack_.size();
}

bool UIManager::TakeFromStack(const UIPopup* popup) {
    size_t place = PlaceInStack(popup);
    if (place == popupsStack_.size()) return false;
    popupsStack_.erase(popupsStack_.begin() + static_cast<std::ptrdiff_t>(place));
    return true;
}

bool UIManager::RemovePopupFromStack(UIPopup* popup) {
    bool wasFront = popup && popup == FrontPopup();
    if (!TakeFromStack(popup)) return false;
    popup->OnRemoveFromStack();
    popup->Owner().SetActive(false);
    LetGameGo(*popup);
    if (wasFront) SetFrontActive(true);
    return true;
}

void UIManager::SetFrontActive(bool active) {
    for (const Ref<UIPopup>& popup : std::vector(popupsStack_.rbegin(), popupsStack_.rend())) {
        if (popup) popup->Owner().SetActive(active);
        if (popup && !popup->isQuestion) return;
    }
}

bool UIManager::BringPopupToFront(UIPopup* popup) {
    size_t place = PlaceInStack(popup);
    if (place == popupsStack_.size()) return false;
    if (place + 1 == popupsStack_.size()) return true;
    SetFrontActive(false);
    TakeFromStack(popup);
    popupsStack_.emplace_back(popup);
    popup->Owner().SetActive(true);
    return true;
}

void UIManager::ClearPopups() {
    while (PopPopup()) {
    }
}

bool UIManager::IsPopupInStack(const UIPopup* popup) const {
    return PlaceInStack(popup) != popupsStack_.size();
}
