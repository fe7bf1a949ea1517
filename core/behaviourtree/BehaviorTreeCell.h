#pragma once
// One behaviour of a tree, and the cells that may come after it.
#include "core/behaviourtree/BehaviorTree.h"
#include "core/Signal.h"
#include "engine/scene/Value.h"

namespace BehaviourTree {

class BehaviorTreeCell : public engine::Component {
public:
    int id = 0;
    std::string name;
    engine::Value entryData;  // for the cell's user
    int defaultNextCell = -1;
    int nextCell = -1;  // -1: none was chosen
    std::vector<int> CellsToGoTo;
    engine::Ref<BehaviorTree> myBehaviorTree;
    Vosk::Core::Signal Behavior;

    void SetNextCellAsDefault() { nextCell = -1; }
    void SetNextCellPosition(int position);  // an index in CellsToGoTo, clamped to its range
    void SetNextCell(int cellId);            // -1 when it may not follow
    void SetNextCell(const BehaviorTreeCell& cell) { SetNextCell(cell.id); }
    void ExecuteBehavior() { Behavior.Invoke(); }
};

}  // namespace BehaviourTree
