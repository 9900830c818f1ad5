#include "assets/patch/PatchProcessor.h"

#include "assets/bundles/BundleStorageHandler.h"
#include "assets/bundles/StreamingBundle.h"
#include "assets/patch/WWWDownloadMgr.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/world/Scene.h"

DESCRIBE_COMPONENT(PatchProcessor, Component, FIELDS())
DESCRIBE_COMPONENT(PatchProcessor_Sample, PatchProcessor,
                   FIELDS(txtCurJob, txtTotalProgress, txtCurProgress, imgLoadTest))
DESCRIBE_COMPONENT(PatchProccessorTest, PatchProcessor,
                   FIELDS(txtCurJob, txtTotalProgress, txtCurProgress, imgSprite))
DESCRIBE_COMPONENT(PatchUI, Component,
                   FIELDS(_curProgressBar, _DownloadMsgText, _TotalDownloadProgressBar,
                          _TotalDownloadPercentText))
DESCRIBE_COMPONENT(TestCompression, Component, FIELDS())

// ---- The steps ----

void PatchProcessor::OnCreate() {
    const Ref<PatchProcessor> self(this);
    WWWDownloadMgr::notifyDownloadFileName.Add(Bind<&PatchProcessor::OnNotifyDownloadBundleName>(self));
    WWWDownloadMgr::notifyTotalProgress.Add(Bind<&PatchProcessor::OnNotifyTotalProgress>(self));
    WWWDownloadMgr::notifyCurrentProgress.Add(Bind<&PatchProcessor::OnNotifyDonwloadingBundleProgress>(self));
}

void PatchProcessor::OnDistroy() {
    const Ref<PatchProcessor> self(this);
    WWWDownloadMgr::notifyDownloadFileName.Remove(Bind<&PatchProcessor::OnNotifyDownloadBundleName>(self));
    WWWDownloadMgr::notifyTotalProgress.Remove(Bind<&PatchProcessor::OnNotifyTotalProgress>(self));
    WWWDownloadMgr::notifyCurrentProgress.Remove(
        Bind<&PatchProcessor::OnNotifyDonwloadingBundleProgress>(self));
}

void PatchProcessor::StartPatch() { StartRoutine(ExecutePatch()); }

Routine PatchProcessor::ExecutePatch() {
    co_await OnBegin();
    co_await OnProcess();
    co_await OnEnd();
    OnComplete();
}

Routine PatchProcessor::OnBegin() { co_await NextFrame(); }
Routine PatchProcessor::OnEnd() { co_await NextFrame(); }

Routine PatchProcessor::OnProcess() {
    const Ref<WWWDownloadMgr> downloads = WWWDownloadMgr::Instance();
    co_await downloads->Init_PatchList();
    co_await BundleStorageHandler::DeleteUnusedBundles();
    co_await downloads->Init_Config();
    co_await StreamingBundle::Handler::Init();
    co_await downloads->AskBundleDownloadMsgBox(nullptr);
    co_await downloads->DownloadBundles();
}

// ---- What is shown ----

void PatchProcessor::ShowTotal(const Ref<Text>& text, int32_t current, int32_t total) {
    text->SetText(FormatText("total: {0} / {1}", current, total));
}
void PatchProcessor::ShowCurrent(const Ref<Text>& text, float progress) {
    text->SetText(FormatText("current: {0:0.##}", progress));
}

void PatchProcessor_Sample::OnComplete() {
    const int32_t next = Scenes::ActiveSceneIndex() + 1;
    if (next < Scenes::Count()) Scenes::LoadInBackground(next);
}

void PatchProcessor_Sample::OnNotifyDownloadBundleName(std::string bundlename) {
    txtCurJob->SetText(bundlename);
}
void PatchProcessor_Sample::OnNotifyTotalProgress(int32_t cur, int32_t total) {
    ShowTotal(txtTotalProgress, cur, total);
}
void PatchProcessor_Sample::OnNotifyDonwloadingBundleProgress(float progress, std::string) {
    ShowCurrent(txtCurProgress, progress);
}

void PatchProccessorTest::OnCreate() {
    const Ref<PatchProccessorTest> self(this);
    WWWDownloadMgr::notifyDownloadFileName.Add(Bind<&PatchProccessorTest::UpdateCurrentJob>(self));
    WWWDownloadMgr::notifyTotalProgress.Add(Bind<&PatchProccessorTest::UpdateTotalProgress>(self));
    WWWDownloadMgr::notifyCurrentProgress.Add(Bind<&PatchProccessorTest::UpdateCurrentProgress>(self));
}

void PatchProccessorTest::OnDistroy() {
    const Ref<PatchProccessorTest> self(this);
    WWWDownloadMgr::notifyDownloadFileName.Remove(Bind<&PatchProccessorTest::UpdateCurrentJob>(self));
    WWWDownloadMgr::notifyTotalProgress.Remove(Bind<&PatchProccessorTest::UpdateTotalProgress>(self));
    WWWDownloadMgr::notifyCurrentProgress.Remove(Bind<&PatchProccessorTest::UpdateCurrentProgress>(self));
}

void PatchProccessorTest::UpdateCurrentJob(std::string name) { txtCurJob->SetText(name); }
void PatchProccessorTest::UpdateTotalProgress(int32_t current, int32_t total) {
    ShowTotal(txtTotalProgress, current, total);
}
void PatchProccessorTest::UpdateCurrentProgress(float progress, std::string) {
    ShowCurrent(txtCurProgress, progress);
}

Routine PatchProccessorTest::TestLoadBundles() { co_return; }

void PatchProccessorTest::SetTestSprite(const Ref<Sprite>& sprite) {
    imgSprite->GetObject()->SetActive(static_cast<bool>(sprite));
    imgSprite->SetSprite(sprite);
}

// ---- The bars ----

void PatchUI::OnEnable() {
    Listen(WWWDownloadMgr::notifyDownloadFileName, Bind<&PatchUI::SetDownloadFileName>(this));
    Listen(WWWDownloadMgr::notifyTotalProgress, Bind<&PatchUI::SetTotalProgress>(this));
    Listen(WWWDownloadMgr::notifyCurrentProgress, Bind<&PatchUI::SetCurFileProgress>(this));
}

void PatchUI::SetTotalProgress(int32_t current, int32_t total) {
    SetTotalDownloadProgress(total <= 0 ? 0 : static_cast<float>(current) / static_cast<float>(total));
}

void PatchUI::SetTotalDownloadProgress(float value) {
    _TotalDownloadProgressBar->SetFill(value);
    _TotalDownloadPercentText->SetText(std::to_string(static_cast<int32_t>(value * 100)) + "%");
}

void PatchUI::SetCurFileProgress(float progress, std::string desc) {
    SetCurrentDownloadProgress(progress);
    SetDownloadMsg(desc);
}

void PatchUI::SetCurrentDownloadProgress(float value) { _curProgressBar->SetFill(value); }
void PatchUI::SetDownloadMsg(const std::string& text) { _DownloadMsgText->SetText(text); }
