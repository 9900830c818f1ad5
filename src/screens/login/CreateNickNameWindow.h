#pragma once

#include <string>

#include "ui/windows/MainWindow.h"

namespace engine {
class InputField;
}

// A new player chooses a name. There is no way past it.
class CreateNickNameWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    LobbyViewType GetLobbyViewType() const override { return LobbyViewType::Default; }
    void OnClickCreate();

protected:
    WindowType GetWindowType() const override { return WindowType::createNickName; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override {}

private:
    void OnChangedNickName(std::string _nick_name);
    void OnEndEditing(std::string name);
    Routine DelayClose();

    Ref<InputField> inputNickName;
};
