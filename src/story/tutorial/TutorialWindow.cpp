/*
 * Plays the tasks of the running entry one after another and draws what they need: the narrator,
 * the dimmed background, and clones of the objects to touch or highlight. UpdateTutorialData makes
 * the tasks and begins the first; Task or End_Task then moves `_taskStep` on until EndList reports
 * to TutorialMgr. For a clone, FindCanvas has to run before SetButtonObject, as it builds the
 * chain of mirrors in which the clone hangs. OnLateUpdate keeps clone and mirrors in step with
 * their originals until DestroyObject removes them.
 */
#include "story/tutorial/TutorialWindow.h"

#include <algorithm>

#include "assets/IconCacheMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/managers/GameMgr.h"
#include "engine/space/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "store/platform/QWLogger.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "story/tutorial/TutorialDialog.h"
#include "story/tutorial/TutorialMessageBoxes.h"
#include "story/tutorial/TutorialMgr.h"
#include "story/tutorial/tasks/BaseTutorialTask.h"
#include "ui/Helper_UI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(TutorialWindow, WindowUI,
                   FIELDS(BlockBackGround, TouchBackGround, BGObject, NarratorObj, helpText, helpName,
                          helpNarrtor, Dialog, TouchObject, HighlightObject, AdventureButton, SelectArrow,
                          SelectFrame, DragEffect, SkipBox),
                   OPERATIONS(OnTouchInput))

namespace {

constexpr Vector2 objArrowPos{0, 100};
constexpr Vector2 objUnderArrowPos{0, -150};
constexpr float arrowScale = 2;
// Matched as parts of a name, so "Btn_Help" also covers longer names that contain it.
constexpr const char* pointedAtFromBelow[] = {"Btn_Home", "CloseBtn", "Btn_Help_Info", "Btn_Help"};

// By what comes out, as layouts and animations may decide about the original's place.
void Mirror(const Ref<SceneObject>& mirror, const Ref<SceneObject>& original) {
    if (!mirror || !original) return;
    if (mirror->HasRect() && original->HasRect()) {
        mirror->GetRect().SetPivot(original->GetRect().GetPivot());
        mirror->GetRect().SetSize(original->GetRect().GetSize());
    }
    // Local values are enough because each mirror hangs in the mirror of its original's parent, so
    // the whole chain adds up to the original's place. Only the depth is flattened to 0.
    const Transform& from = original->GetTransform();
    Transform& to = mirror->GetTransform();
    to.SetLocalPosition({from.GetLocalPosition().x, from.GetLocalPosition().y, 0});
    to.SetLocalRotation(from.GetLocalRotation());
    to.SetLocalScale(from.GetLocalScale());
}

}  // namespace

// ---- Life ----

void TutorialWindow::OnCreate() { GetObject()->SurviveSceneLoads(); }

void TutorialWindow::OnStart() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    windows->AddTutorialWindow(this);
    // UIMgr keeps one tutorial window; if it holds another after the call above, this one removes
    // itself before touching the entry.
    if (windows->tutorialWindow() != this) return Destroy(GetObject());
    const Shared<TutorialData> entry = TutorialMgr::Instance()->curTutorialData();
    if (!entry) return CloseWindow();  // it was dropped while the window was on its way
    // An entry that may be skipped starts no task yet, only the question.
    entry->TutorialSkip ? AskWhetherToPlay() : UpdateTutorialData(false);
}

Routine TutorialWindow::OnProcess_Open() {
    GameMgr::PopEscapeFunc(Bind<&TutorialWindow::OnEscapeProcess>(this));
    co_await NextFrame();
}

Routine TutorialWindow::OnProcess_Close() {
    // Forgetting the entry lets UpdateTutorialData start the same one again without `force`.
    _curTutorialData = nullptr;
    if (Dialog) Dialog->Close();
    BlockBackGround->SetActive(false);
    co_await NextFrame();
}

void TutorialWindow::CloseWindow() { UIMgr::Instance()->CloseTutorialWindow(); }

void TutorialWindow::OnEscapeProcess() {
    // While an entry runs the escape key does nothing here, so the window cannot close in the
    // middle of a task.
    if (!TutorialMgr::Instance()->IsPlayingTutorial()) CloseWindow();
}

// ---- Stepping ----

void TutorialWindow::AskWhetherToPlay() {
    BlockBackGround->SetActive(true);
    SkipBox->Init(MessageButtonType::OK_CANCEL);
}

// Tasks remember how far they have come, so each run has new ones.
void TutorialWindow::UpdateTutorialData(bool force) {
    const Shared<TutorialData> entry = TutorialMgr::Instance()->curTutorialData();
    // Without `force` an entry already being played is left alone, so a repeated call does not
    // throw it back to its first task.
    if (!entry || (!force && entry == _curTutorialData)) return;
    // Has to come before the list and the step change, since it ends the task that they still
    // point to.
    StopTask();
    for (Shared<BaseTutorialTask>& task : entry->taskList)
        task = Helper_Tutorial::CreateTask(task->taskType, task->value + "/" + task->param1);
    _curTutorialData = entry;
    // A list of its own, so LeaveOutNextTask and EndList can shorten it without taking tasks from
    // the entry.
    _taskList = entry->taskList;
    _taskStep = 0;
    Process_Task();
}

Shared<BaseTutorialTask> TutorialWindow::GetCurTask() const {
    // Null once the step is past the end or the list is empty; the methods below take that as
    // nothing being under way.
    return _taskStep < std::ssize(_taskList) ? _taskList[static_cast<size_t>(_taskStep)] : nullptr;
}

int32_t TutorialWindow::GetCurTaskType() const { return GetCurTask() ? ToInt(GetCurTask()->taskType) : -1; }

void TutorialWindow::Process_Task() {
    BlockBackGround->SetActive(true);
    if (const Shared<BaseTutorialTask> task = GetCurTask()) task->OnBeginProcess(this);
}

void TutorialWindow::RunTaskProcess() {
    // The routine is kept in `_taskProcess` so that StopTask and Skip_Task can stop it.
    if (const Shared<BaseTutorialTask> task = GetCurTask()) StartRoutine(_taskProcess, task->OnProcess());
}

// Does what the type still needs at its end, then moves on to the next task. TutorialEnd is the
// exception: it returns early, because it drops the whole entry instead of advancing.
void TutorialWindow::Task(TutorialTaskType type, const Ref<SceneObject>& obj) {
    using Kind = TutorialTaskType;
    constexpr int32_t stepOfTask = 1;
    // The step sent is 1 for each task, so only the type's name tells them apart; the ID is -1
    // without an entry.
    QWLogger::Instance()->SendCustomTutorialEvent(_curTutorialData ? _curTutorialData->ID : -1, stepOfTask,
                                                  EnumText(type));
    switch (type) {
        case Kind::Pause:
            if (const Ref<BattleStage> stage = CurStage()) stage->PauseBattle(true);
            break;
        case Kind::Resume: TutorialMgr::Instance()->TutorialResume(); break;
        case Kind::CloseDialog: BlockBackGround->SetActive(false); break;
        case Kind::TouchObject:
        case Kind::TouchButton:
        case Kind::Drag:
        case Kind::HighlightObject:
            // Without an object the clones stay up, and the step still advances.
            if (obj) DestroyObject();
            break;
        case Kind::TutorialEnd: return TutorialMgr::Instance()->EndTutorial();
        default: break;
    }
    End_Task();
}

void TutorialWindow::End_Task() {
    // A second call after the last task stops here, so the list is not reported as finished twice.
    if (!GetCurTask()) return;
    // The step may only grow after this, or the next task would get the OnEndProcess meant for the
    // current one. With three tasks the steps 1 and 2 begin a task, and 3 ends the list.
    StopTask();
    ++_taskStep < std::ssize(_taskList) ? Process_Task() : EndList();
}

void TutorialWindow::LeaveOutNextTask(const std::string& value) {
    if (!GetCurTask()) return;
    // Only the task directly behind the current one is considered. The current one keeps its
    // index, so after the removal End_Task goes on to the one that followed.
    const auto next = _taskList.begin() + _taskStep + 1;
    if (next != _taskList.end() && (*next)->value == value) _taskList.erase(next);
}

// Unlike Force_End_Task, this calls no OnEndProcess and needs no current task, so it also finishes
// an entry whose tasks were not begun.
void TutorialWindow::Skip_Task() {
    StopRoutine(_taskProcess);
    EndList();
}

void TutorialWindow::Force_End_Task() {
    if (!GetCurTask()) return;
    StopTask();
    EndList();
}

void TutorialWindow::StopTask() {
    // The routine stops first, so it cannot go on working after its task has been told to end.
    StopRoutine(_taskProcess);
    if (const Shared<BaseTutorialTask> task = GetCurTask()) task->OnEndProcess();
}

void TutorialWindow::EndList() {
    _taskList.clear();
    _taskStep = 0;
    DestroyObject();
    UnloadHelpImage();
    for (const Ref<SceneObject>& part : {NarratorObj, TouchBackGround, SkipBox->GetObject()})
        part->SetActive(false);
    // Reported last, when the list is empty and the clones are gone, so whatever the manager does
    // in answer finds no task under way.
    TutorialMgr::Instance()->End_Task(true);
}

// ---- The narrator ----

void TutorialWindow::OpenDialog(TutorialTaskType, const std::string& text) {
    SetTutorialNarrtor(text);
    NarratorObj->SetActive(true);
    TouchBackGround->SetActive(false);
}

void TutorialWindow::CloseDailog(TutorialTaskType type) {
    NarratorObj->SetActive(false);
    UnloadHelpImage();
    // Also ends the current task, so closing the narrator leads on to the next step.
    Task(type);
}

void TutorialWindow::SetTutorialNarrtor(const std::string& text) { Helper_UI::Write(helpText, text); }

// "Battle" clears the heroes' cards, "High" also the team's panel. Of a panel in the screen's centre "Middle" clears the
// foot, and "Upper" the lower half.
void TutorialWindow::PlaceNarrator(const std::string& place) {
    constexpr float low = 12, aboveCards = 136, high = 196;
    const float centre = GetRect().GetHeight() / 2;
    // In a window 720 high the centre is 360, which puts "Middle" at 196 and "Upper" at 278. Any
    // other word gives the low place.
    NarratorObj->GetRect().SetAnchoredPosition({0, place == "High"     ? high
                                                   : place == "Battle" ? aboveCards
                                                   : place == "Middle" ? centre - 164
                                                   : place == "Upper"  ? centre - 82
                                                                       : low});
}

// The scene has the portrait on the left of the words; on the right both stand mirrored.
void TutorialWindow::LoadDialogHeroImage(TutorialTaskType type, const std::string& path) {
    Helper_UI::Write(helpName, GetNarrtorName(path));
    Helper_UI::SetSprite(helpNarrtor, IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Actor, path));
    const float side = type == TutorialTaskType::R_LoadHeroImage ? 1 : -1;
    // Taking the absolute value first makes repeated calls agree: on the right both -300 and 300
    // become 300, where a plain change of sign would flip the part back.
    const auto put = [](RectTransform& part, float direction) {
        const Vector2 place = part.GetAnchoredPosition();
        part.SetAnchoredPosition({direction * std::abs(place.x), place.y});
    };
    put(helpNarrtor->GetRect(), side);
    // The parent is moved rather than the text itself, to the side opposite the portrait.
    put(*helpText->GetRect().GetParentRect(), -side);
}

std::string TutorialWindow::GetNarrtorName(const std::string& path) {
    return Helper_UI::GetNarrtorNameByPortraitName(path);
}

void TutorialWindow::UnloadDialogHeroImage() {
    if (Dialog) Dialog->UnloadHeroImage();
}

void TutorialWindow::LoadHelpImage(const std::string& path) {
    if (Dialog) Dialog->LoadHelpImage(path);
}

void TutorialWindow::UnloadHelpImage() {
    if (Dialog) Dialog->UnloadHelpImage();
}

// ---- Clones ----

void TutorialWindow::FindCanvas(const Ref<SceneObject>& target, bool highlight) {
    const Ref<Canvas> canvas = target ? target->GetOutermostComponentInParents<Canvas>() : nullptr;
    // Without a canvas nothing is changed, and no mirror is made.
    if (!canvas) return;
    _target = target;
    // Collects the parents from the nearest outwards, without the canvas itself. It adds to the
    // list without emptying it, so DestroyObject must have run since the previous target.
    for (Ref<SceneObject> at = target->GetParent(); at && at != canvas->GetObject(); at = at->GetParent())
        parentList.push_back(at);
    _buttonParent = highlight ? HighlightObject : TouchObject;
    _buttonParent->SetActive(true);
    Dim();
    copyList.resize(parentList.size());
    // Counts down to build from the outermost parent inwards. For a target in Row, in Panel, in
    // the canvas, the list is Row, Panel: Panel's mirror is made first, Row's inside it, and
    // `_buttonParent` ends as Row's. With no parents between, it stays the touch or highlight
    // object.
    for (size_t i = copyList.size(); i-- > 0;)
        _buttonParent = copyList[i] = SceneObject::CreateRectangle("mirror", _buttonParent);
}

void TutorialWindow::SetButtonObject(const Ref<SceneObject>& clone) {
    _clone = clone;
    clone->SetParent(_buttonParent, false);
    // Placed before it is switched on, so it does not appear in the wrong spot first.
    FollowTarget();
    clone->SetActive(true);
}

void TutorialWindow::Dim() {
    BGObject->SetActive(true);
    _isDimForNothing = false;
}

// A button to touch is looked for from the next frame on: light until then would be a flash.
void TutorialWindow::OnLateUpdate() {
    FollowTarget();
    // The flag is set by DestroyObject and cleared by Dim. If it is still set here, no new target
    // came in this frame and the background may go light.
    if (!_isDimForNothing || GetCurTaskType() == ToInt(TutorialTaskType::TouchButton)) return;
    BGObject->SetActive(false);
    _isDimForNothing = false;
}

void TutorialWindow::FollowTarget() {
    // Outermost mirror first, the clone last. Mirror passes over nulls, so this does nothing while
    // there is no clone.
    for (size_t i = copyList.size(); i-- > 0;) Mirror(copyList[i], parentList[i]);
    Mirror(_clone, _target);
}

// From below also where there is no room above.
void TutorialWindow::SetSelectArrow(const Ref<SceneObject>& clone) {
    // Made a child of the clone, so it moves with it and is destroyed with it.
    const Ref<SceneObject> arrow = SceneObject::Copy(SelectArrow, clone);
    arrow->SetActive(true);
    RectTransform& place = arrow->GetRect();
    place.SetLocalScale(Vector3::one * arrowScale);
    place.SetAnchoredPosition(objArrowPos);
    // Can only be measured once the arrow has its scale and its place above, which is why it is
    // put there first and moved below if it sticks out of the window.
    const bool hasRoom = place.GetWorldCorners()[1].y <= GetRect().GetWorldCorners()[1].y;
    const auto isNamed = [&](const char* name) { return clone->name.find(name) != std::string::npos; };
    if (hasRoom && std::ranges::none_of(pointedAtFromBelow, isNamed)) return;
    place.SetAnchoredPosition(objUnderArrowPos);
    place.SetLocalAngles({0, 0, 180});
}

void TutorialWindow::DestroyObject() {
    // The last mirror in the list is the outermost, and the others hang in it, so destroying it
    // takes them all. The clone is named separately because without mirrors it hangs directly in
    // the touch or highlight object.
    for (const Ref<SceneObject>& made : {_clone, copyList.empty() ? nullptr : copyList.back()}) {
        Helper_UI::SetActive(made, false);  // the next task may search in this very frame
        if (made) Destroy(made);
    }
    _target = _clone = nullptr;
    parentList.clear();
    copyList.clear();
    for (const Ref<SceneObject>& part : {TouchObject, HighlightObject, BlockBackGround})
        part->SetActive(false);
    // BGObject is left on above on purpose: if the next task calls Dim before the coming
    // OnLateUpdate, the background stays dark without a flicker.
    _isDimForNothing = true;
}

void TutorialWindow::PlaceOver(const Ref<SceneObject>& part, const Vector3& pointOfWorld) {
    const Ref<Camera> camera = Camera::GetMain();
    // Without a main camera the part stays where it was.
    if (!camera) return;
    const Vector3 onScreen = camera->WorldToScreenPoint(pointOfWorld);
    // The main camera gives the point on the screen, the interface's camera turns it into the
    // window's own coordinates. If that fails, a default Vector2 is used.
    const Vector2 point =
        GetRect().ScreenToLocal({onScreen.x, onScreen.y}, UIMgr::Instance()->uiCamera).value_or(Vector2());
    // In a window of 1280 by 720, a point at (900, -100) is held at (640, -100).
    const Vector2 half = GetRect().GetSize() / 2;  // it stays within reach
    part->GetRect().SetAnchoredPosition(
        {std::clamp(point.x, -half.x, half.x), std::clamp(point.y, -half.y, half.y)});
}
