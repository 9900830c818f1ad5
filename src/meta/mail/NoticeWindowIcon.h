#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

// The button of the notice list, with a badge while there is any notice.
class NoticeWindowIcon : public Component {
    DESCRIBED_COMPONENT
public:
    void updateHasNotiMark();
    void OnAddNotice(int32_t) { updateHasNotiMark(); }
    void OnRemoveNotice(int32_t) { updateHasNotiMark(); }
    void OnClickIcon();

    Ref<SceneObject> _onHasNoti;

protected:
    void OnEnable() override;
};
