#pragma once

#include "core/loading/LoadPage.h"

// The page of most loads: a picture, a tip and the progress.
class LoadPage_Normal : public LoadPage {
    DESCRIBED_COMPONENT
public:
    bool OpenLoadPage() override;
    void CloseLoadPage() override;

protected:
    void OnEnable() override { TakeProgress(true); }
    void OnDisable() override { TakeProgress(false); }

    virtual Routine OnProcess_Close();
    void End();

private:
    Routine OnProcess_Open();
};
