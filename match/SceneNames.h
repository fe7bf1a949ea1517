#pragma once
// Tags and layers by which the match finds the objects of its scene, see content/match/Match.xml.
#include <string_view>

namespace tags {
inline constexpr std::string_view kBall = "Ball";      // the player's main ball
inline constexpr std::string_view kPlayer = "Player";  // the player's keeper
inline constexpr std::string_view kMainCamera = "MainCamera";
inline constexpr std::string_view kPenaltyPoint = "PenaltyPoint";
inline constexpr std::string_view kShotStartPositions = "ShotStartPositions";  // followed by Near, Mid or Far
inline constexpr std::string_view kFireRing = "FireRing";
// Triggers: the tag tells what a ball has hit.
inline constexpr std::string_view kTarget = "Target";
inline constexpr std::string_view kAnimatedTarget = "AnimatedTarget";
inline constexpr std::string_view kAngleTarget = "AngleTarget";
}  // namespace tags

// What balls touch: the collider's layer tells the kind of contact.
namespace layers {
inline constexpr std::string_view kBall = "Ball";
inline constexpr std::string_view kGround = "Ground";
inline constexpr std::string_view kPole = "Pole";              // posts and bar
inline constexpr std::string_view kWall = "Wall";              // the players of the defensive wall
inline constexpr std::string_view kTarget = "Target";          // triggers
inline constexpr std::string_view kBarrier = "Barrier";        // boards and whatever else stands around
inline constexpr std::string_view kNoFeedback = "NoFeedback";  // touched without sound or effect
inline constexpr std::string_view kSwipe = "Swipe";            // the swipe's line, seen by its own camera only
}  // namespace layers
