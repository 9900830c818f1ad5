#pragma once

#include <vector>

#include "data/tables/DesignEnums.h"
#include "lobby/BattleSelectTypes.h"
#include "ui/windows/MainWindow.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

class CombatIconGroup;
class ExploreItemSlot;
class HelpTooltip;
class LocalizeString;
class UIRemainedTime;
struct ReplyOutcome;

// The expeditions of each cleared chapter: errands that cost gold and time and bring materials. The server keeps
// them; this window asks it, and draws what the account says afterwards.
class ExploreWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    void OnUpdateExplore();
    void ExploreChapterInfo(int32_t chapterID);  // the cards stay as they are for one that is not cleared
    void ExploreSlotInfo();
    void OnClickChapter(int32_t chapterid);

    // ---- Collecting and giving up ----

    void OnExploreState(int32_t id, ExploreState state);
    void OnClickExploreConfirm();
    void OnAllCompleteExplore();  // the next one follows whenever the window of rewards closes

    // ---- More slots ----

    void OnExplorerExtend();
    void OnConfirmExtend();
    void UpdateDiamondCost(int32_t /*accountDiamond*/) { InitExtendsSlot(); }

    void OnClosePopUp();

protected:
    WindowType GetWindowType() const override { return WindowType::Explore; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void InitExtendsSlot();
    void OpenPopUp(const Ref<SceneObject>& popup);
    void SendFinish(int32_t id, bool givesUp);
    void RecvExploreComplete(const ReplyOutcome& reply);
    void RecvExploreExtend(const ReplyOutcome& reply);
    void notifyChangedDiamond(GDE_PriceType priceType, int32_t value);
    void OnChangedExploreSlot(int32_t) { ExploreSlotInfo(); }
    void OnChangedNotice(int32_t) { OnUpdateExplore(); }
    void OnCloseSubWindow(SubWindowType type);

    Ref<CombatIconGroup> _chapterGroup;
    std::vector<Ref<ExploreItemSlot>> _explorerList;  // as many as an area can have
    Ref<UIRemainedTime> _bonusResetRemainedTime;
    Ref<LocalizeString> _exploreSlotTxt;
    Ref<Image> allrecvImg;
    Ref<Sprite> ableSprite;
    Ref<Sprite> disableSprite;
    std::vector<Ref<HelpTooltip>> _helpList;

    Ref<SceneObject> _exploreSurrender;
    Ref<LocalizeString> _exploreSurrenderDesc_1;
    Ref<LocalizeString> _exploreSurrenderDesc_2;

    Ref<SceneObject> _exploreExtendBtn;
    Ref<SceneObject> _exploreExtend;
    Ref<Text> curSlotTxt;
    Ref<Text> extendSlotTxt;
    Ref<Text> costTxt;
    Ref<LocalizeString> _txtExtendButton;
    Ref<Image> extendsBtnImg;
    Ref<Sprite> extendsSprite;
    Ref<Sprite> purchaseSprite;

    bool _isEnougt = false;  // for another slot
    int32_t _curSelectChapter = 1;
    int32_t _curSelecExploreId = 0;
};
