#pragma once
// The target that most shots go for. It may slide to and fro on a rail.
#include <array>
#include <optional>

#include "physics/targets/TargetBase.h"

class Bullseye : public TargetBase {
public:
    void Setup(const TargetSetup& setup) override;
    void OnUpdate(StateData& data) override;

    void Play(double time);  // from the rail's start, at that time
    void Move(double time);
    void Pause();
    void Resume();

    bool IsMoving() const override { return speed_ > 0; }
    bool MovesUpAndDown() const { return worldStartPos_.x == worldEndPos_.x; }
    float Speed() const override { return speed_; }
    engine::Vector3 GetFutureWorldPosition(double matchTime) const override;
    // The cells of the goal's grid that it stands in now: one cell twice, or two cells when it is between them.
    std::array<int, 2> GetCurrentCellColumns() const { return CurrentCells(cellColumn, moveDistance); }
    std::array<int, 2> GetCurrentCellRows() const { return CurrentCells(cellRow, moveYDistance); }

protected:
    void ShowRail(bool shown) override;

private:
    void SetupMovementRail();
    std::array<int, 2> CurrentCells(int first, int way) const;

    engine::Vector3 worldStartPos_, worldEndPos_;
    float speed_ = 0;
    double startTime_ = 0, currentTime_ = 0;  // pauses move the start
    std::optional<double> pauseStartTime_;
    engine::Ref<engine::SceneObject> movementRail_;
};
