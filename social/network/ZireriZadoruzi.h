#pragma once
// The social network as the game uses it. While one of its screens may be open, the server's time-out for idle players
// is off.
#include <functional>
#include <string>

#include "services/platform/FacebookManager.h"

class ZireriZadoruzi : public FacebookManager {
public:
    using Answer = std::function<void(bool)>;

    // Set by the scene. Posts fail without the two addresses.
    std::string feedPageLink, feedLinkName = "Quibbleton", feedPictureLink;

    static ZireriZadoruzi* Instance();  // none without the preloader's scene
    static std::string GiftObjectId();
    static void Log(Text /*text*/) {}

    void Initialize();
    void LogIn(Answer callback = {}, Text permission = {});

    // Asks the player first; `callback` is only called if he agrees.
    void RequestPermission(std::function<void()> callback, Text permission);
    void onConfirmPopupClicked(Text button);
    static std::string GetQuitConfirmTitle();
    static std::string GetQuitConfirmText();
    static std::string GetQuitNoText();
    static std::string GetQuitYesText();

    static void SafeFeed(Text message, Answer callback);  // `callback` isn't called if nobody is logged in
    void LoginAndShare();                                 // posts that the player has reached a new level

    // ==== Asking the player to like the game's page

    static constexpr const char* keyNumShownInVersion = "fb_like_num_shown_version_";
    static constexpr const char* keyDaysToPass = "fb_like_days_to_pass";
    static constexpr const char* keyDay = "fb_like_day";
    static constexpr const char* keyBtnClicked = "fb_like_clicked";

    void OnConfigDataParsed();
    bool ConditionsAreMet() const;
    void UpdateLikePopupConditions();  // call it after asking him
    void DisableLikeForFirstSessionAfterFirstLogin() { isFirstSessionAfterFirstLogin_ = true; }
    void IncrementNumberOfMatches() { ++numberOfMatches_; }

    bool FacebookLikeIsEnabled() const { return likeIsEnabled_; }
    bool ReachedMatchesThreshold() const { return numberOfMatches_ >= gamesLimit_; }
    bool ReachedDismissLimit() const { return popupsInVersion_ >= dismissLimit_; }
    bool ReachedDismissDaysLimit() const { return daysSinceLastPopup_ < 0 || daysSinceLastPopup_ >= dismissDaysLimit_; }
    bool ReachedDailyLimit() const { return popupsToday_ < dailyLimit_; }  // despite its name, true below the limit
    bool ReachedMinLevel() const;

    bool LikeIsVisible() const { return likeIsVisible_; }
    void ShowFBLikeButton();
    void HideFBLikeButton();
    void FacebookLikeButtonClicked(Text message);

    void OnCreate() override;

protected:
    void Game_OnLogInSuccess() override;
    void Game_OnLogInFail() override;
    void Game_OnLogInFail(Text /*error*/) override { Game_OnLogInFail(); }
    void Game_OnInvitableFriendsParsingFinished() override;

private:
    void AnswerLogin(bool success);

    Answer loginAction_;
    std::function<void()> permissionCallback_;
    std::string loginPermission_;

    int numberOfMatches_ = 0, popupsInVersion_ = 0, popupsToday_ = 0;
    int daysSinceLastPopup_ = -2;  // below 0: unknown
    bool alreadyClicked_ = false, likeIsVisible_ = false, isFirstSessionAfterFirstLogin_ = false;
    bool likeIsEnabled_ = true;
    int gamesLimit_ = 3, dismissLimit_ = 2, dismissDaysLimit_ = 3, dailyLimit_ = 1, levelRequirement_ = 7;
};
