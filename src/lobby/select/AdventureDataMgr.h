#pragma once

#include <map>
#include <set>

#include "core/managers/SingletonData.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Object.h"
#include "engine/world/StaticEvent.h"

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

    // ---- The order. It is built once, at the latest with the first question. ----

    using Chapters = DataRows<GDS_BattleChapter>;
    void InitChapterScriptList();
    // One pass: a chapter that stands before the one it depends on is not moved behind it.
    static void SortChapterListByDependency(Chapters& dst, const Chapters& src);
    const Chapters& GetChapterList(GDE_DifficultyType difficulty);  // only Normal and Hard have any
    const Chapters& GetCurChapterList() { return GetChapterList(_curDifficultyType); }
    DataRef<GDS_BattleChapter> GetFirstChapter(GDE_DifficultyType difficulty);
    DataRef<GDS_BattleChapter> GetLastChapter(GDE_DifficultyType difficulty);
    static int32_t GetMaxChapterID(GDE_DifficultyType difficulty);  // later ones are not released yet
    // -1 for a chapter that is not in the list; 0 when the list is empty.
    static int32_t IndexOf(const Chapters& chapters, int32_t chapter_id);
    int32_t GetBattleChapterIndex(GDE_DifficultyType difficulty, int32_t chapter_id);
    int32_t GetChapterLastMapID(int32_t chapter_id) const;
    bool IsChapterUnlock(GDE_DifficultyType difficulty, int32_t chapter_id);  // all before it are cleared
    bool IsChapterLastMap() const;                                            // of the selected battle
    bool IsNextChapterUnlock();
    bool IsNewDifficultyOpen() const { return false; }

    // ---- Notes about chapters ----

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
    std::map<GDE_DifficultyType, Chapters> _chapterScriptDic;
    std::set<int32_t> _clearedChapters;  // those found cleared so far
    std::map<GDE_DifficultyType, std::set<int32_t>> _chapterUnlockList;
    std::map<GDE_DifficultyType, std::set<int32_t>> _chapterFirstClearList;
};
