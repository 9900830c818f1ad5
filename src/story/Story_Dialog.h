#pragma once

#include <string>
#include <vector>

#include "assets/bundles/AssetBundleType.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

class BattleStage;
class LocalizeString;
class PrintEffectWithTags;
struct GDS_BattleChapter;
struct GDS_Story;

// The window of a story: shows a chain row by row, each with its speaker, its line and its effect. StoryMgr
// takes it from the pool; it goes back by itself when the player is through or skips.
class Story_Dialog : public Component {
    DESCRIBED_COMPONENT
public:
    void LoadDialog(const DataRef<GDS_Story>& story, const DataRef<GDS_BattleChapter>& chapter,
                    const Ref<BattleStage>& stage);
    Routine SetDialog();  // the current row; its line may go on typing afterwards
    void OnNextButton();  // first the rest of the line, then the next row
    void OnSkipButton();
    void NextStory();
    void Release();

    const DataRef<GDS_Story>& GetCurStory() const { return _story; }
    const DataRef<GDS_BattleChapter>& chapter() const { return _chapter; }  // until its name has been shown
    bool IsIntroChapter() const { return static_cast<bool>(_chapter); }
    static Ref<Sprite> GetSprite(const std::string& name, AssetBundleType bundleType);
    void SetNarrotrNameBorad(bool on);

    // ---- Fades and plain typing ----

    Routine FadeIn(Ref<Image> image);
    Routine FadeIn(Ref<Text> text, std::string line);
    static Routine FadeOut(Ref<Image> image, float speed);
    Routine FadeOut(Ref<Text> text, std::string line);
    Routine FadeOut(Ref<Text> first, Ref<Text> second, std::string firstLine, std::string secondLine);
    static Routine FadeBlack(Ref<Image> image, float speed);  // to the grey of somebody who listens
    // Appends the pieces, each a little sooner than the one before.
    static Routine DialogTyping(Ref<Text> text, std::vector<std::string> pieces, float secondsPerStep);

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    // ---- A row ----

    void ShowBackground();
    Routine OnProcessChapterIntro();
    void IntroClear();
    void ShowFocus();
    Routine ShowSpeakers();
    Routine SetNarrtorImage(Ref<LocalizeString> name, Ref<Image> image, std::string spriteName);
    void ClearNarrtor();
    Routine SetContent();
    Routine PlayEffect();
    Routine SpeakLine();
    Routine OnVignette(Color color);
    void Shake();
    void ShowRowParts(bool on);

    // ---- The end ----

    void EndChain();
    void SetLastStory();
    void ShowBattleUI();
    Routine DelayRelease(float seconds, bool hideSkip, bool hideNext);

    Ref<LocalizeString> portrait_left_name;  // for all three places
    Ref<LocalizeString> chapter_number;
    Ref<LocalizeString> chapter_InName;
    Ref<Image> portrait_left_image;
    Ref<Image> portrait_middle_image;
    Ref<Image> portrait_right_image;
    Ref<Image> bg_Image;
    Ref<Image> front_Image;
    Ref<Image> flash_Image;
    Ref<SceneObject> IntroChapterObj;
    Ref<SceneObject> nextBtn;
    Ref<SceneObject> skipBtn;
    Ref<SceneObject> nameBoard;
    Ref<Text> _mainContent;
    Ref<PrintEffectWithTags> _richTag;
    std::vector<Ref<SceneObject>> hideList;  // shown only while a row is up

    float TextTypingSpd = 0.01f;   // seconds a step
    float TextFadeInSpd = 0.001f;  // this and the other speeds: parts of the whole in a second
    float ImageFadeSpd = 2;
    float shakePower = 10;
    float shakeTransTime = 0.5f;
    float vignetteSpd = 3.5f;
    float vignettePower = 0.3f;
    float IntroInDuration = 1;
    float IntroOutDuration = 1;
    Color defaultBg;  // where a row has no picture

    DataRef<GDS_Story> _story;
    DataRef<GDS_BattleChapter> _chapter;
    Ref<BattleStage> _curBattlestage;
    bool _isInBattle = false;
    bool _isEnded = false;  // it only waits for its release
    GDE_DialogEffectType _preEffect = GDE_DialogEffectType::None;
    std::string stringArray;      // the whole line
    RoutineHandle typingProcess;  // of the line, and of the effect before it
};

// The place of a story that is told in the scene itself.
class Story_Cinematic : public Component {
    DESCRIBED_COMPONENT
};
