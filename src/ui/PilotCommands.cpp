#include "engine/pilot/Pilot.h"
#include "ui/windows/MainWindowScene.h"
#include "ui/windows/SubWindowScene.h"
#include "ui/windows/UIMgr.h"

// `open mailbox`, `open option`: a script opens a window or sub-window by its type, from wherever the game is.

namespace {

template <class Type, class Scenes> std::optional<Type> FindWindow(const std::string& name) {
    const EnumMember* const member = TypeOf<Type>().FindMember(name, true);
    if (member == nullptr || Scenes::GetSceneName(static_cast<Type>(member->value)).empty()) return {};
    return static_cast<Type>(member->value);
}

template <class Type, class Scenes> std::string AllWindows() {
    std::string names;
    for (const EnumMember& member : TypeOf<Type>().members)
        if (FindWindow<Type, Scenes>(std::string(member.name))) names += " " + std::string(member.name);
    return names;
}

void Open(Pilot& pilot, const std::vector<std::string>& words) {
    const auto window = FindWindow<WindowType, MainWindowScene>(words[1]);
    const auto subWindow = FindWindow<SubWindowType, SubWindowScene>(words[1]);
    if (!window && !subWindow)
        throw PilotError("There is no such window.\nWindows:" + AllWindows<WindowType, MainWindowScene>() +
                         "\nSub-windows:" + AllWindows<SubWindowType, SubWindowScene>());

    const Ref<UIMgr> windows = UIMgr::Instance();
    if (window)
        windows->OpenWindow(*window);
    else
        windows->OpenSubWindow(*subWindow);
    const auto isOpen = [&] {
        return window ? windows->IsActiveWindow(*window) : windows->IsActiveSubWindow(*subWindow);
    };
    if (!pilot.RunUntil(isOpen, pilot.patience))
        throw PilotError(
            "It does not open: is there a scene \"" +
            (window ? MainWindowScene::GetSceneName(*window) : SubWindowScene::GetSceneName(*subWindow)) +
            "\" with a window of this type in it?");
}

const bool isKnown = Pilot::AddCommand({"open", 1, &Open, "open WindowType|SubWindowType"});

}  // namespace
