#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

// An entry of a menu that folds something out.
class LobbyUI_SubMenu : public Component {
    DESCRIBED_COMPONENT
public:
    void OnClickActiveTagetUI(bool _active) { SetActvie(_active); }
    void SetActvie(bool _active);

    Ref<SceneObject> tagetUI;
};

// Folds its entries in whenever it comes up, and shows a mark for new mail.
class LobbyUI_SubMenuGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void ClearTagetUI();
    void SetActiveNewImage(bool _active);
    void OnNewmail() { SetActiveNewImage(true); }

    Ref<SceneObject> newImage;
    std::vector<Ref<LobbyUI_SubMenu>> subMenuList;

protected:
    void OnEnable() override;
};
