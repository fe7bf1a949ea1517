// Something of the menus that the tutorial locks or hides until the player has got far enough.
#pragma once

class ITutorialAffectedItem {
protected:
    ~ITutorialAffectedItem() = default;
};
