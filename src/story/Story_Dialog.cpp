#include "story/Story_Dialog.h"

#include <set>

#include "assets/IconCacheMgr.h"
#include "assets/ResourceMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleUI.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "data/tables/StoryTables.h"
#include "engine/Time.h"
#include "engine/math/Color32.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/world/Transform.h"
#include "presentation/effects/Custom_PostProcessingProfile.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "story/PrintEffectWithTags.h"
#include "story/StoryMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(Story_Dialog, Component,
                   FIELDS(portrait_left_name, chapter_number, chapter_InName, portrait_left_image,
                          portrait_middle_image, portrait_right_image, bg_Image, front_Image, flash_Image,
                          IntroChapterObj, nextBtn, skipBtn, nameBoard, _mainContent, _richTag, hideList,
                          TextTypingSpd, TextFadeInSpd, ImageFadeSpd, shakePower, shakeTransTime, vignetteSpd,
                          vignettePower, IntroInDuration, IntroOutDuration, defaultBg),
                   OPERATIONS(OnNextButton, OnSkipButton))
DESCRIBE_COMPONENT(Story_Cinematic, Component, FIELDS())

namespace {

using Effect = GDE_DialogEffectType;

void SetAlpha(const Ref<Graphic>& graphic, float alpha) {
    if (graphic) graphic->SetColor(graphic->GetColor().WithAlpha(std::clamp(alpha, 0.0f, 1.0f)));
}

// Between clear and solid, in either direction.
Routine Fade(Ref<Graphic> graphic, float from, float to, float speed) {
    for (float factor = 0; factor < 1; factor += speed * Time::DeltaTime()) {
        SetAlpha(graphic, from + (to - from) * factor);
        co_await NextFrame();
    }
    SetAlpha(graphic, to);
}

void SwitchOff(const Ref<Image>& image) {
    SetAlpha(image, 0);
    Helper_UI::SetEnabled(image, false);
}

// The row, or a box that tells of the broken link.
DataRef<GDS_Story> FollowLink(int32_t id) {
    const DataRef<GDS_Story> story = GameDB::Instance()->GetStory(id);
    if (!story)
        MessageBoxMgr::Instance()->ShowMessage_Default(nullptr, "Error",
                                                       "StoryID error ID " + std::to_string(id));
    return story;
}

}  // namespace

void Story_Dialog::OnEnable() {
    ClearNarrtor();
    ShowRowParts(false);
}

// The window lies on the canvas, which outlives the battle's scene.
void Story_Dialog::OnUpdate() {
    if (!_isInBattle || _curBattlestage) return;
    StoryMgr::Instance()->isEndSector = true;
    Release();
}

void Story_Dialog::LoadDialog(const DataRef<GDS_Story>& story, const DataRef<GDS_BattleChapter>& chapter,
                              const Ref<BattleStage>& stage) {
    _story = story;
    _chapter = chapter;
    _curBattlestage = stage;
    _isInBattle = static_cast<bool>(stage);
    _isEnded = StoryMgr::Instance()->EndDialog = false;
    if (stage && stage->CurBattleUI) stage->CurBattleUI->SetHideObject(false);
}

Ref<Sprite> Story_Dialog::GetSprite(const std::string& name, AssetBundleType bundleType) {
    return name.empty() ? nullptr : IconCacheMgr::Instance()->Load(bundleType, name);
}

// ---- A row ----

Routine Story_Dialog::SetDialog() {
    GetObject()->SetAsLastSibling();
    ShowBackground();
    SwitchOff(flash_Image);
    if (_chapter) co_await OnProcessChapterIntro();
    Helper_UI::SetActive(IntroChapterObj, false);
    if (!_story) co_return;

    _mainContent->SetText("");
    ShowRowParts(true);
    ShowFocus();
    StartRoutine(SetContent());
    co_await ShowSpeakers();
    Helper_UI::SetActive(nextBtn, true);
    Helper_UI::SetActive(skipBtn, StoryMgr::Instance()->_enableSkip);
}

Routine Story_Dialog::ShowSpeakers() {
    if (!portrait_left_name || !portrait_left_image || !portrait_middle_image || !portrait_right_image)
        co_return;
    // Also for a speaker without a picture, who would else keep the name of the one before.
    Helper_UI::SetKey(portrait_left_name, _story->DialogText1);
    Helper_UI::SetEnabled(portrait_left_name->localizeTarget, !_story->DialogText1.empty());

    const std::pair<Ref<Image>, std::string> places[] = {{portrait_left_image, _story->Portrait_Left},
                                                         {portrait_middle_image, _story->Portrait_Middle},
                                                         {portrait_right_image, _story->Portrait_Right}};
    for (const auto& place : places) {
        if (place.second.empty()) continue;
        co_await SetNarrtorImage(portrait_left_name, place.first, place.second);
        SetAlpha(place.first, 1);
    }
}

void Story_Dialog::ShowBackground() {
    if (!bg_Image) return;
    const Ref<Sprite> picture = _story ? GetSprite(_story->BG_Image, AssetBundleType::UI_Dialog_BG) : nullptr;
    bg_Image->SetColor(picture ? Color::white : defaultBg);
    bg_Image->SetSprite(picture);
}

void Story_Dialog::ShowRowParts(bool on) {
    for (const Ref<SceneObject>& part : hideList) Helper_UI::SetActive(part, on);
    if (on) return;  // the buttons come after the portraits
    Helper_UI::SetActive(nextBtn, false);
    Helper_UI::SetActive(skipBtn, false);
}

Routine Story_Dialog::OnProcessChapterIntro() {
    Helper_UI::SetKey(chapter_number, _chapter->InName + "_index");
    Helper_UI::SetKey(chapter_InName, _chapter->InName);
    const std::vector<Ref<Graphic>> parts = IntroChapterObj->GetComponentsInChildren<Graphic>(true);
    const auto show = [&parts](float alpha) {
        for (const Ref<Graphic>& part : parts) part->SetRendererAlpha(std::clamp(alpha, 0.0f, 1.0f));
    };
    while (StoryMgr::Instance()->_bWaitIntroFadeIn) co_await NextFrame();

    const Color background = bg_Image ? bg_Image->GetColor() : Color::white;
    if (bg_Image) bg_Image->SetColor(Color::black);
    StoryMgr::Instance()->_bDoneChapterIntroFadeIn = true;
    IntroChapterObj->SetActive(true);
    for (float factor = 0; factor < 1;) {
        factor += Time::DeltaTime() / IntroInDuration;
        show(factor);
        co_await NextFrame();
    }
    if (bg_Image) bg_Image->SetColor(background);
    co_await WaitSeconds(0.5f);
    for (float factor = 1; factor > 0;) {
        factor -= Time::DeltaTime() / IntroOutDuration;
        show(factor);
        co_await NextFrame();
    }
    IntroChapterObj->SetActive(false);
    IntroChapterObj->GetTransform().SetLocalPosition(Vector3::zero);
    IntroClear();
    _chapter = nullptr;
}

void Story_Dialog::IntroClear() {
    Helper_UI::Write(chapter_number, "");
    Helper_UI::Write(chapter_InName, "");
}

void Story_Dialog::ShowFocus() {
    const GDE_DialogFocusType focus = _story->DialogFocusType;
    if (focus == GDE_DialogFocusType::All) {
        for (const Ref<Image>& portrait : {portrait_left_image, portrait_right_image, portrait_middle_image})
            StartRoutine(FadeIn(portrait));
    } else if (focus == GDE_DialogFocusType::None || focus == GDE_DialogFocusType::Clear) {
        SetNarrotrNameBorad(false);
        ClearNarrtor();
    }
}

void Story_Dialog::SetNarrotrNameBorad(bool on) { Helper_UI::SetActive(nameBoard, on); }

Routine Story_Dialog::SetNarrtorImage(Ref<LocalizeString> name, Ref<Image> image, std::string spriteName) {
    if (!_story) co_return;
    image->GetObject()->GetParent()->SetAsLastSibling();
    const Ref<Sprite> before = image->GetSprite();
    const Ref<Sprite> sprite = GetSprite(spriteName, AssetBundleType::UI_Icon_Actor);
    image->SetSprite(sprite);
    for (const Ref<Image>& portrait : {portrait_left_image, portrait_middle_image, portrait_right_image})
        portrait->SetEnabled(portrait == image && sprite);
    Helper_UI::SetKey(name, _story->DialogText1);
    Helper_UI::SetEnabled(name->localizeTarget, true);
    if (sprite != before) co_await FadeIn(image);
}

void Story_Dialog::ClearNarrtor() {
    for (const Ref<Image>& portrait : {portrait_left_image, portrait_middle_image, portrait_right_image}) {
        SwitchOff(portrait);
        if (portrait) portrait->SetSprite(nullptr);
    }
    Helper_UI::Write(portrait_left_name, "");
    Helper_UI::Write(_mainContent, "");
}

Routine Story_Dialog::SetContent() {
    co_await NextFrame();
    stringArray = Localized(_story->DialogText2);
    SetAlpha(_mainContent, 1);
    const bool isMiddle = _story->DialogText1.empty();  // nobody speaks
    _mainContent->SetAlignment(isMiddle ? TextAlignment::MiddleCenter : TextAlignment::UpperLeft);
    StartRoutine(typingProcess, isMiddle ? PlayEffect() : SpeakLine());
    while (typingProcess.IsRunning()) co_await NextFrame();  // a tap may stop it, and shows the line
    if (isMiddle && _mainContent->GetText().empty()) co_await FadeIn(_mainContent, stringArray);
    if (_story->DialogEffectType == Effect::Shake2) Shake();
}

Routine Story_Dialog::SpeakLine() {
    co_await PlayEffect();
    const std::vector<std::string> lines{stringArray};
    co_await _richTag->DialogTyping(_mainContent, lines, TextTypingSpd);
}

Routine Story_Dialog::PlayEffect() {
    const Effect effect = _story->DialogEffectType;
    const bool isVignette = effect == Effect::VignetteBlack || effect == Effect::VignetteRed;
    if (isVignette && effect == _preEffect) co_return;
    UIMgr::Instance()->ActivePostProcessing(false);
    if (effect == Effect::Shake) {
        Shake();
    } else if (effect == Effect::Flash) {
        co_await FadeIn(flash_Image);
        co_await WaitSeconds(0.25f);
        co_await FadeOut(flash_Image, 1);
    } else if (isVignette) {
        const Color color(effect == Effect::VignetteRed ? 1 : 0, 0, 0, 1);
        const RoutineHandle vignette = StartRoutine(OnVignette(color));  // a tap does not stop it half way
        while (vignette.IsRunning()) co_await NextFrame();
    }
}

void Story_Dialog::Shake() {
    ScreenEffectMgr::Instance()->ApplyEffect_ObjectShake(GetObject(), shakePower, shakeTransTime, 0.1f);
}

// ---- Going on ----

void Story_Dialog::OnNextButton() {
    if (!typingProcess.IsRunning()) return NextStory();
    StopRoutine(typingProcess);
    SwitchOff(flash_Image);
    _mainContent->SetText(stringArray);
}

void Story_Dialog::NextStory() {
    if (!_story || _isEnded) return;
    DataRef<GDS_Story> next;
    if (_story->NextStoryID != 0) {
        StopAllRoutines();
        next = FollowLink(_story->NextStoryID);
        if (!next) return Helper_UI::SetActive(skipBtn, true);  // the only way out
    }
    if (!next || next->StoryType != GDE_StoryType::Dialog) {
        EndChain();
        StartRoutine(DelayRelease(StoryMgr::Instance()->_delayReleaseDialog, true, true));
        return;
    }
    _preEffect = _story->DialogEffectType;
    _story = next;
    StartRoutine(SetDialog());
}

void Story_Dialog::OnSkipButton() {
    if (!_story || _isEnded) return;
    ShowBattleUI();
    EndChain();
    SetLastStory();
    StartRoutine(DelayRelease(StoryMgr::Instance()->_delayReleaseDialog, false, false));
}

// ---- The end ----

void Story_Dialog::EndChain() {
    if (_curBattlestage && !_curBattlestage->IsPlaying()) _curBattlestage->ResumeBattle();
    _isEnded = StoryMgr::Instance()->EndDialog = true;
}

// Skipping does not hide a broken link.
void Story_Dialog::SetLastStory() {
    std::set<int32_t> seen{0};
    for (DataRef<GDS_Story> row = _story; row && seen.insert(row->NextStoryID).second;)
        row = FollowLink(row->NextStoryID);
}

// After a sector the result comes instead.
void Story_Dialog::ShowBattleUI() {
    if (_curBattlestage && _curBattlestage->CurBattleUI &&
        StoryMgr::Instance()->_cineType != CineType::EndSectorScene)
        _curBattlestage->CurBattleUI->SetHideObject(true);
}

Routine Story_Dialog::DelayRelease(float seconds, bool hideSkip, bool hideNext) {
    if (seconds > 0) co_await WaitSeconds(seconds);
    if (hideSkip) Helper_UI::SetActive(skipBtn, false);
    if (hideNext) Helper_UI::SetActive(nextBtn, false);
    Release();
}

void Story_Dialog::Release() {
    ShowBattleUI();
    StopAllRoutines();
    IntroClear();
    ClearNarrtor();
    _curBattlestage = nullptr;
    _isInBattle = false;
    _story = nullptr;
    _chapter = nullptr;
    _preEffect = Effect::None;
    ShowBackground();
    Helper_UI::SetEnabled(front_Image, false);
    Helper_UI::SetActive(IntroChapterObj, false);
    ShowRowParts(false);
    SwitchOff(flash_Image);
    UIMgr::Instance()->ActivePostProcessing(false);
    StoryMgr::Instance()->Release();
    ResourceMgr::Instance()->UnloadStoryDialog(GetObject());
}

// ---- Fades ----

Routine Story_Dialog::FadeIn(Ref<Image> image) {
    if (!image || !image->GetSprite()) co_return;
    image->SetEnabled(true);
    co_await Fade(image, 0, 1, ImageFadeSpd);
}

Routine Story_Dialog::FadeIn(Ref<Text> text, std::string line) {
    co_await NextFrame();
    text->SetText(line);
    co_await Fade(text, 0, 1, TextFadeInSpd);
}

Routine Story_Dialog::FadeOut(Ref<Image> image, float speed) {
    if (image && image->GetSprite()) co_await Fade(image, 1, 0, speed);
}

Routine Story_Dialog::FadeOut(Ref<Text> text, std::string line) {
    text->SetText(line);
    co_await Fade(text, 1, 0, TextFadeInSpd);
}

Routine Story_Dialog::FadeOut(Ref<Text> first, Ref<Text> second, std::string firstLine,
                              std::string secondLine) {
    StartRoutine(FadeOut(first, firstLine));
    co_await FadeOut(second, secondLine);
}

Routine Story_Dialog::FadeBlack(Ref<Image> image, float speed) {
    const Color from = image->GetColor(), grey = Color32{92, 93, 93, 255};
    for (float factor = 0; factor < 1; factor += speed * Time::DeltaTime()) {
        image->SetColor(Color::Lerp(from, grey, factor));
        co_await NextFrame();
    }
    image->SetColor(grey);
}

Routine Story_Dialog::DialogTyping(Ref<Text> text, std::vector<std::string> pieces, float secondsPerStep) {
    for (const std::string& piece : pieces) {
        text->SetText(text->GetText() + piece);
        co_await WaitSeconds(std::exchange(secondsPerStep, secondsPerStep - 0.001f));
    }
}

Routine Story_Dialog::OnVignette(Color color) {
    const Ref<UIMgr> windows = UIMgr::Instance();
    const Ref<Custom_PostProcessingProfile> profile = windows->uiCustomPostprocessing();
    if (!profile) co_return;
    windows->ActivePostProcessing(true);  // first: switching it on reads the profile anew
    windows->SetDefaultUIVignette();
    profile->_vignette.color = color;
    profile->enableVignette = true;
    for (float factor = 0; factor < 1;) {
        factor += vignetteSpd * Time::DeltaTime();
        profile->_vignette.intensity = vignettePower * std::min(factor, 1.0f);
        co_await NextFrame();
    }
}
