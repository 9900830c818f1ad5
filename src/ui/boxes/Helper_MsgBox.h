/*
 * Offers the calls that open the usual message boxes. The templates accept action enums, turn them
 * into numbers and pass those to private functions, so the lookup of texts stays in the .cpp and
 * the enum headers are not needed here. For ShowAsk the third argument picks the overload: a
 * string names the thing asked about, a bool sets the back key.
 */
#pragma once

#include <concepts>
#include <string>
#include <type_traits>
#include <vector>

#include "core/Game.h"
#include "engine/world/Callback.h"
#include "engine/world/Object.h"
#include "ui/boxes/MessageButtonType.h"

class MessageBox;

// The usual boxes, with texts from the text tables. Answers get true for OK and yes.
struct Helper_MsgBox {
    using Answer = Callback<void(bool)>;
    using Params = std::vector<std::string>;

    static std::string GetContentsName(const std::string& contentName);
    // Nothing is shown without a description key.
    static Ref<MessageBox> LocalizeDefault(const Answer& _resultFunc, const std::string& _titleKey,
                                           const std::string& _descKey,
                                           MessageButtonType _btn_type = MessageButtonType::OK,
                                           bool _isEscape = true, const std::string& _btnlocal = {});
    // Takes finished texts; ShowQuit_Localize below takes keys and ends up here.
    static Ref<MessageBox> ShowQuitGame(const std::string& _title, const std::string& _desc);
    static Ref<MessageBox> ShowQuit_Localize(const std::string& _title_key, const std::string& _desc_key,
                                             const Params& _params = {});

    // `action` and `error` are members of ActionCode and ErrorCode.
    template <class A, class E>
    requires std::is_enum_v<A>
    static Ref<MessageBox> ShowError(A action, E _error, const Answer& _result_func = {},
                                     const Params& _params = {}) {
        // Without the constraint on `A`, a literal text key would match this template as a const
        // char* better than the std::string overload, and this cast would not compile.
        return ShowErrorCode(static_cast<int32_t>(action), static_cast<int32_t>(_error), _result_func,
                             _params);
    }
    // `action` is a text key.
    static Ref<MessageBox> ShowError(const std::string& action, int32_t _error,
                                     const Answer& _result_func = {}, const Params& _params = {});
    // About one thing, whose name stands in front of the question.
    template <class A>
    static Ref<MessageBox> ShowAsk(A action, const Answer& _result_func, const std::string& _params) {
        // `_params` is one std::string here, which selects the ShowAskCode that quotes it in front
        // of the question.
        return ShowAskCode(static_cast<int32_t>(action), _result_func, _params);
    }
    template <class A, std::same_as<bool> Switch>  // or a text literal would pass for one
    static Ref<MessageBox> ShowAsk(A action, const Answer& _result_func, Switch _isEscape,
                                   const Params& _params = {}) {
        return ShowAskCode(static_cast<int32_t>(action), _result_func, _isEscape, _params);
    }
    // A plain bool is enough, as no overload with a string competes for the third argument.
    template <class A>
    static Ref<MessageBox> ShowNotify(A action, const Answer& _result_func, bool _isEscape,
                                      const Params& _params = {}) {
        return ShowNotifyCode(static_cast<int32_t>(action), _result_func, _isEscape, _params);
    }

    static void ShowError_Exlore();
    static void ShowWarning_ExitTeamSetting(const Answer& _func);
    static void ShowWarning_DefenseTeamSetting();

private:
    // Bare numbers could easily be mixed up, action for error; the public template takes them as
    // enums and passes them on in this order.
    static Ref<MessageBox> ShowErrorCode(int32_t action, int32_t error, const Answer& result,
                                         const Params& params);
    static Ref<MessageBox> ShowAskCode(int32_t action, const Answer& result, bool isEscape,
                                       const Params& params);
    static Ref<MessageBox> ShowAskCode(int32_t action, const Answer& result, const std::string& about);
    static Ref<MessageBox> ShowNotifyCode(int32_t action, const Answer& result, bool isEscape,
                                          const Params& params);
};
