#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

class StandardItemSlot;
struct Rewards;

// A row of item slots, as many as there are rewards, copied from one of the scene.
class StandardItemGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();  // destroys the copies
    void InitRewards(const Shared<Rewards>& rewards);
    Ref<StandardItemSlot> GetEmptySlot();  // a hidden one, shown, or a new one
    void ClearItemList();                  // hides them

    Ref<SceneObject> temprewardItem;
    Ref<SceneObject> parentTr;

protected:
    void OnCreate() override;

private:
    std::vector<Ref<StandardItemSlot>> _list;
};
