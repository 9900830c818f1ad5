#include "core/loading/LoadPage_Intro.h"

#include "core/loading/LoadTaskMgr.h"
#include "core/managers/GameMgr.h"
#include "engine/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(LoadPage_Intro, LoadPage,
                   FIELDS(transTime, descriptionText, progress, downloadProgress, downloadProgressBar,
                          tooltipLocaleKeyList, txtBuildVersion))

void LoadPage_Intro::OnEnable() {
    IntroImageSetting();
    SetShowDownloadProgress(false);
    if (progress) progress->SetActive(false);
    SetProgress(0);
    Listen(true);
}

void LoadPage_Intro::OnDisable() { Listen(false); }

void LoadPage_Intro::Listen(bool on) {
    if (LoadTaskMgr::IsQuitting()) return;
    const Ref<LoadTaskMgr> queue = LoadTaskMgr::Instance();
    const auto listen = [on](auto& notify, const auto& own) {
        if (on)
            notify = own;
        else if (notify == own)
            notify = nullptr;
    };
    listen(queue->notifyDescription,
           Callback<void(std::string)>(Bind<&LoadPage_Intro::SetDescription>(this)));
    listen(queue->notifyProgress, Callback<void(float)>(Bind<&LoadPage::SetProgress>(this)));
    listen(queue->notifyDownloadProgress,
           Callback<void(float)>(Bind<&LoadPage_Intro::SetDownloadProgress>(this)));
    listen(queue->notifyDownloadBarActive,
           Callback<void(bool)>(Bind<&LoadPage_Intro::SetActiveDownloadBar>(this)));
}

bool LoadPage_Intro::OpenLoadPage() {
    SetActive_LoadPage(true);
    SetAlpha(transTime == 0 ? 1 : 0);
    SetProgress(0);
    SetDescription({});
    if (tooltipText) tooltipText->SetLocaleKey(LoadRandomLocalToltip(tooltipLocaleKeyList));
    if (transTime == 0)
        SendLoadPageBegin();
    else
        StartRoutine(OnProcess_Open());
    return true;
}

Routine LoadPage_Intro::OnProcess_Open() {
    for (float alpha = 0; alpha < 1;) {
        alpha += Time::UnscaledDeltaTime() / transTime;
        SetAlpha(alpha);
        co_await NextFrame();
    }
    SendLoadPageBegin();
}

void LoadPage_Intro::CloseLoadPage() {
    if (transTime == 0)
        End();
    else
        StartRoutine(OnProcess_Close());
}

Routine LoadPage_Intro::OnProcess_Close() {
    for (float alpha = 1; alpha > 0;) {
        alpha -= Time::UnscaledDeltaTime() / transTime;
        SetAlpha(alpha);
        co_await NextFrame();
    }
    End();
}

void LoadPage_Intro::End() {
    SetActive_LoadPage(false);
    SendLoadPageEnd();
}

void LoadPage_Intro::IntroImageSetting() { UIMgr::Instance()->RootIntroImage(LoadIntroType::Intro); }

void LoadPage_Intro::SetCopyright() {
    if (txtBuildVersion) txtBuildVersion->SetText(GameMgr::GetCopyrightString());
}

void LoadPage_Intro::SetDescription(std::string desc) {
    if (descriptionText) descriptionText->SetText(std::move(desc));
}

void LoadPage_Intro::SetActiveDownloadBar(bool isShow) {
    if (!progress) return;
    progress->SetActive(isShow);
    SetShowDownloadProgress(isShow);
}

void LoadPage_Intro::SetShowDownloadProgress(bool isShow) {
    if (downloadProgress) downloadProgress->SetActive(isShow);
}

void LoadPage_Intro::SetDownloadProgress(float value) {
    SetShowDownloadProgress(value > 0 && value < 1);
    if (downloadProgressBar) downloadProgressBar->SetFill(value);
}
