#include "lobby/select/AdventureDataMgr.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "lobby/select/MapDataMgr.h"

namespace {

// A note's id is its chapter's plus one of these.
constexpr int32_t unlockNotes = 2000;
constexpr int32_t firstClearNotes = 7000;

auto FindChapter(const AdventureDataMgr::Chapters& chapters, int32_t id) {
    return std::ranges::find_if(chapters, [id](const auto& chapter) { return chapter->ID == id; });
}

}  // namespace

void AdventureDataMgr::SetCurDifficultyType(GDE_DifficultyType difficulty) {
    if (std::exchange(_curDifficultyType, difficulty) != difficulty) eventChangedDiff.Raise(difficulty);
}

void AdventureDataMgr::SetEventCloseMapList() { eventCloseMapList.Raise(); }
void AdventureDataMgr::SetEventSelectMap() { eventSelectedMap.Raise(); }
void AdventureDataMgr::SetEventOpenMapInfo(bool _isOpen) { eventOpenMapInfo.Raise(_isOpen); }
void AdventureDataMgr::SetEventSelectIcon(const Ref<CombatIconUI>& _icon) { eventSelectedIcon.Raise(_icon); }
void AdventureDataMgr::OnSetChapterMap() { eventSetChapterMap.Raise(); }

// ---- The order ----

void AdventureDataMgr::InitChapterScriptList() {
    if (!_chapterScriptDic.empty()) return;
    _clearedChapters.clear();
    const auto& table = GameDB::Instance()->FindBattleChapterList();
    if (table.empty()) return;
    for (const GDE_DifficultyType difficulty : {GDE_DifficultyType::Normal, GDE_DifficultyType::Hard}) {
        Chapters rows;
        for (const auto& [id, row] : table)
            if (row->DifficultyType == difficulty) rows.push_back(row);
        SortChapterListByDependency(_chapterScriptDic[difficulty], rows);
    }
}

void AdventureDataMgr::SortChapterListByDependency(Chapters& dst, const Chapters& src) {
    for (const DataRef<GDS_BattleChapter>& row : src) {
        if (row->UnlockPrevChapterID == 0) {
            dst.insert(dst.begin(), row);
            continue;
        }
        const auto before = FindChapter(dst, row->UnlockPrevChapterID);
        dst.insert(before == dst.end() ? before : before + 1, row);
    }
}

const AdventureDataMgr::Chapters& AdventureDataMgr::GetChapterList(GDE_DifficultyType difficulty) {
    static const Chapters none;
    InitChapterScriptList();
    const auto found = _chapterScriptDic.find(difficulty);
    return found == _chapterScriptDic.end() ? none : found->second;
}

DataRef<GDS_BattleChapter> AdventureDataMgr::GetFirstChapter(GDE_DifficultyType difficulty) {
    const Chapters& chapters = GetChapterList(difficulty);
    return chapters.empty() ? nullptr : chapters.front();
}

DataRef<GDS_BattleChapter> AdventureDataMgr::GetLastChapter(GDE_DifficultyType difficulty) {
    const Chapters& chapters = GetChapterList(difficulty);
    const auto found = FindChapter(chapters, GetMaxChapterID(difficulty));
    return found == chapters.end() ? nullptr : *found;
}

int32_t AdventureDataMgr::GetMaxChapterID(GDE_DifficultyType difficulty) {
    return difficulty == GDE_DifficultyType::Normal ? GameDB::MaxChapterID : GameDB::MaxChapterIDHard;
}

int32_t AdventureDataMgr::IndexOf(const Chapters& chapters, int32_t chapter_id) {
    if (chapters.empty()) return 0;
    const auto found = FindChapter(chapters, chapter_id);
    return found == chapters.end() ? -1 : static_cast<int32_t>(found - chapters.begin());
}

int32_t AdventureDataMgr::GetBattleChapterIndex(GDE_DifficultyType difficulty, int32_t chapter_id) {
    return IndexOf(GetChapterList(difficulty), chapter_id);
}

int32_t AdventureDataMgr::GetChapterLastMapID(int32_t chapter_id) const {
    const DataRows<GDS_BattleMap>& maps = *GameDB::Instance()->FindMapList(chapter_id);
    return maps.empty() ? 0 : maps.back()->ID;
}

bool AdventureDataMgr::IsChapterUnlock(GDE_DifficultyType difficulty, int32_t chapter_id) {
    for (const DataRef<GDS_BattleChapter>& chapter : GetChapterList(difficulty)) {
        if (chapter->ID == chapter_id) return true;
        if (_clearedChapters.contains(chapter->ID)) continue;
        if (!MapDataMgr::Instance()->IsClearChapter(chapter->ID)) return false;
        _clearedChapters.insert(chapter->ID);
    }
    return false;
}

bool AdventureDataMgr::IsChapterLastMap() const {
    const BattleHandle& handle = SelectedBattle();
    const DataRef<GDS_BattleMap> next = GameDB::Instance()->FindBattleMap(handle.curMapID() + 1);
    return !next || next->ParentID != handle.curChapterID();
}

bool AdventureDataMgr::IsNextChapterUnlock() {
    const DataRef<GDS_BattleChapter> chapter = SelectedBattle().curChapterScript;
    return IsChapterLastMap() && chapter && !IsChapterUnlock(chapter->DifficultyType, chapter->ID);
}

// ---- Notes about chapters ----

void AdventureDataMgr::AddChapterUnlock(int32_t _save_id) {
    if (const auto chapter = GameDB::Instance()->FindBattleChapter(_save_id % unlockNotes))
        AddChapterDic(chapter->DifficultyType, chapter->ID, true);
}

void AdventureDataMgr::AddChapterFirstClear(int32_t _save_id) {
    if (const auto chapter = GameDB::Instance()->FindBattleChapter(_save_id % firstClearNotes))
        AddChapterDic(chapter->DifficultyType, chapter->ID, false);
}

void AdventureDataMgr::AddChapterDic(GDE_DifficultyType difficulty, int32_t chapter_id, bool isUnlock) {
    (isUnlock ? _chapterUnlockList : _chapterFirstClearList)[difficulty].insert(chapter_id);
}

bool AdventureDataMgr::IsChapterFirstClear() {
    const int32_t chapter = SelectedBattle().curChapterID();
    return _chapterFirstClearList[_curDifficultyType].contains(chapter);
}

void AdventureDataMgr::ClearChapterUnlockList() { _chapterUnlockList.clear(); }

bool AdventureDataMgr::InitInstance() { return true; }

void AdventureDataMgr::ReleaseInstance() {
    eventChangedDiff.Clear();
    eventSetChapterMap.Clear();
    eventSelectedIcon.Clear();
    eventOpenMapInfo.Clear();
    eventCloseMapList.Clear();
    eventSelectedMap.Clear();
}
