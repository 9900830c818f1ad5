#pragma once

#include <vector>

#include "data/tables/DesignEnums.h"
#include "ui/windows/MainWindow.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class AdventrueDifficulty;
class CombatIconGroup;
class HelpTooltip;
class ScenarioMapList;

// A strip of chapters, the picture and words of the selected one, and its maps. What is selected is kept by
// the battle handle, not here.
class ChapterWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    virtual void InitChapterInfo() = 0;
    void OnSetChapterMap() { InitChapterInfo(); }

    Ref<CombatIconGroup> _chapterGroup;
    Ref<ScenarioMapList> scenarioMapList;
    Ref<Text> _txtChapterName;
    Ref<Text> _txtChapterDesc;
    Ref<Image> _imageChapter;
    std::vector<Ref<HelpTooltip>> _helpList;

protected:
    void ShowSelection(int32_t chapterID, int32_t mapID);
    void ShowChapter(const std::string& banner);
};

// The adventure in its two difficulties. It opens where the player was last.
class AdventureWindow : public ChapterWindow {
    DESCRIBED_COMPONENT
public:
    void Init();
    void UpdateDifficultyButtons();
    void InitChapterInfo() override;
    void OnChangedDiff(GDE_DifficultyType) { Init(); }
    static GDE_DifficultyType GetScenarioDiffType(int32_t index);
    static int32_t GetScenarioDiffIndex(GDE_DifficultyType difficulty);

    std::vector<Ref<AdventrueDifficulty>> _difficultyBtns;
    Ref<Text> _txtChapterIndex;

protected:
    WindowType GetWindowType() const override { return WindowType::adventure; }
    void InitWindow() override;
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
};

class KingsTreasureWindow : public ChapterWindow {
    DESCRIBED_COMPONENT
public:
    void Init();
    void InitChapterInfo() override { ShowChapter("chapterbanner_1"); }

protected:
    WindowType GetWindowType() const override { return WindowType::kingsTreasure; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
};
