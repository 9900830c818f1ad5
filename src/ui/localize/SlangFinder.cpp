#include "ui/localize/SlangFinder.h"

#include "engine/assets/DataAsset.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"

DESCRIBE_COMPONENT(SlangFinder, Component, FIELDS())

void SlangFinder::InitExceptStrings() {
    filterDB.Clear();
    const Ref<DataAsset> list = Resources::Load<DataAsset>("Localize_except.csv");
    if (!list) return;
    std::string_view text = list->bytes;
    while (!text.empty()) {
        const size_t end = text.find_first_of("\r\n");
        filterDB.AddFilter(text.substr(0, end));
        text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
    }
    Resources::Unload(list);
}

// Shows developers in the log what the list does to everyday sentences.
void SlangFinder::OnStart() {
    for (const char* const sentence : {"안녕하세요 반갑습니다", "같이 모험을 떠나요", "이 바보야",
                                       "오늘도 즐거운 하루 되세요", "멍청이라고 하지 마세요"})
        Replace(sentence);
}

std::string SlangFinder::Replace(const std::string& inputString) {
    const std::string result = filterDB.Replace(inputString);
    if (Log::IsDebugBuild() && result != inputString)
        Log::Info(FormatText("{0} => {1}", inputString, result));
    return result;
}
