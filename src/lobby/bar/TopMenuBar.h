#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"
#include "engine/world/Routine.h"
#include "engine/world/Shared.h"
#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowType.h"

namespace engine {
class Button;
class Image;
}  // namespace engine

class LobbyUI_Tooltip;
class LocalizeString;
class NoticeItemData;
class NoticeSpriteList;

// The bar above the lobby and its main windows: title, back and help button, the counters that matter on each
// screen, and a line that tells one waiting notice after the other. UIMgr takes it from the pool and keeps it as
// topMenu; it follows the windows by itself.
class TopMenuBar : public Component, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    static constexpr float MaxOffset = 530;  // of the help button

    // ---- Title and areas ----
    void OnOpenWindow(WindowType _type);
    void OnCloseWindow(WindowType _type);
    void OnOpenSubWindow(SubWindowType _type);
    void OnCloseSubWindow(SubWindowType _type);
    void updateModeMainWindowUI();  // for a window whose battle or hero has changed
    void updateModeSubWindowUI();
    void MaptypeUI(GDE_MapType type);  // adds what a battle of that type costs
    void LobbyMenu();
    void Release();                             // leaves the two buttons, gold and gems
    void SetMenuTitle(const std::string& key);  // and brings the bar to the front

    // ---- Notices ----
    void updateHasNotiMark();
    bool UpdateNotice();
    void OnAddNotice(int32_t id);
    void OnRemoveNotice(int32_t id);
    void StopNotice();
    void ReStartNotice();
    void SetNoticeShortCut(const Shared<NoticeItemData>& data);
    void OnClickNotice(Shared<NoticeItemData> data);

    // ---- Tooltips and help ----
    void CloseTooltip();  // to make way for another
    void EndTooltip();
    void OnPointerClick(const PointerEvent& event) override;
    void OnClickHelp();

    std::vector<Ref<LobbyUI_Tooltip>> tooltipList;
    Ref<SceneObject> _playerInfo, _goldArea, _gemArea, _staminaArea, _corruptionArea, _dailyDungeonArea,
        _towerArea, _missionArea, _skillBook, _craft;
    Ref<SceneObject> _backBtn;
    Ref<SceneObject> _helpBtn;
    Ref<SceneObject> _closeToolip;  // takes the tap that closes a tooltip
    Ref<LocalizeString> _title;
    Ref<Image> notice;
    float noticeDuration = 6;
    Ref<NoticeSpriteList> _noticeSpriteList;
    Ref<LocalizeString> _mainLineNotice;
    Ref<Image> _noticeImage;
    Ref<SceneObject> _mainLineObj;
    Ref<Button> _noticeEvent;
    WindowType winType = WindowType::none;
    SubWindowType subType = SubWindowType::none;
    GDE_MapType curMapType = GDE_MapType::None;
    Ref<SceneObject> _eventObj;  // takes the touches while help bubbles show

protected:
    void OnEnable() override;

private:
    void ShowHeroMode();
    void OnClosedLastWindow();
    void StartNotices();
    Routine OnProcessNotice();
    Routine Fade(bool isContent, float from, float to);
    void SetLineAlpha(bool isContent, float alpha);  // of its text and icon, or of the rest

    std::vector<Shared<NoticeItemData>> _noticeDataList;  // the first of each kind that is still to be told
    RoutineHandle _noticeRoutine;
};
