#pragma once

#include "core/Game.h"
#include "engine/Callback.h"
#include "engine/Component.h"

// A page that covers the screen while something loads. LoadTaskMgr makes it, opens it before the load and
// closes it afterwards.
class LoadPage : public Component {
    DESCRIBED_COMPONENT
public:
    // True when it opens and will call the begin callback; false when it cannot be shown.
    virtual bool OpenLoadPage() { return false; }
    // Ends with the end callback.
    virtual void CloseLoadPage() { SendLoadPageEnd(); }
    virtual void SetCopyright() {}

    void SetLoadPageEventFunc(const Callback<void()>& _begin_func, const Callback<void()>& _end_func);
    void DestoryLoadPage();

protected:
    void SendLoadPageBegin() { eventLoadPageBegin(); }
    void SendLoadPageEnd() { eventLoadPageEnd(); }

    Callback<void()> eventLoadPageBegin;
    Callback<void()> eventLoadPageEnd;
};
