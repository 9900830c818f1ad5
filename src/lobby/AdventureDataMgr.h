#pragma once

#include "core/SingletonData.h"
#include "data/DataRef.h"
#include "data/DesignEnums.h"
#include "engine/StaticEvent.h"
#include "engine/Object.h"

class CombatIconUI;
struct GDS_BattleChapter;

// The chapters of each difficulty in the order in which they open, and what the adventure screens show of
// them.
class AdventureDataMgr : public SingletonData<AdventureDataMgr> {
public:
    inline static StaticEvent<GDE_DifficultyType> eventChangedDiff;
    inline static StaticEvent<> eventSetChapterMap;
    inline static StaticEvent<Ref<CombatIconUI>> eventSelectedIcon;
    inline static StaticEvent<bool> eventOpenMapInfo;
    inline static StaticEvent<> eventCloseMapList;
    inline static StaticEvent<> eventSelectedMap;

    GDE_DifficultyType curDifficultyType() const { return _curDifficultyType; }
    void SetCurDifficultyType(GDE_DifficultyType difficulty);
    GDE_DifficultyType openDifficultyType = GDE_DifficultyType::Normal;
    bool isRewardOn = false;
    Ref<CombatIconUI> selectedIcon;
    int32_t unlockChapterID = 0;

    void SetEventCloseMapList();
    void SetEventSelectMap();
    void SetEventOpenMapInfo(bool _isOpen);
    void SetEventSelectIcon(const Ref<CombatIconUI>& _icon);
    void OnSetChapterMap();

    void InitChapterScriptList();
    DataRows<GDS_BattleChapter> GetChapterList(GDE_DifficultyType difficulty);
    DataRows<GDS_BattleChapter> GetCurChapterList();
    DataRef<GDS_BattleChapter> GetFirstChapter(GDE_DifficultyType difficulty);
    DataRef<GDS_BattleChapter> GetLastChapter(GDE_DifficultyType difficulty);
    int32_t GetBattleChapterIndex(GDE_DifficultyType difficulty, int32_t chapter_id);
    int32_t GetChapterLastMapID(int32_t chapter_id);
    bool IsChapterUnlock(GDE_DifficultyType difficulty, int32_t chapter_id);
    bool IsChapterLastMap();
    bool IsNextChapterUnlock();
    bool IsNewDifficultyOpen() { return false; }
    void AddChapterUnlock(int32_t _save_id);
    void AddChapterFirstClear(int32_t _save_id);
    void AddChapterDic(GDE_DifficultyType difficulty, int32_t chapter_id, bool isUnlock);
    bool IsChapterFirstClear();
    void ClearChapterUnlockList();

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    GDE_DifficultyType _curDifficultyType = GDE_DifficultyType::Normal;
};
