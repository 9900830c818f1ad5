/*
 * Finds listed words in a text or masks them. Input is converted to UTF-16 and tried position by
 * position against the words that share its first unit; Replace converts its result back to UTF-8.
 */
#include "ui/localize/WordFilter.h"

#include <algorithm>

#include "engine/text/Utf.h"

void WordFilter::AddFilter(std::string_view slang) {
    std::u16string word = ToUtf16(slang);
    // An empty word has no front() to file it under, and a match of size 0 would keep Replace from
    // advancing.
    if (word.empty()) return;
    std::vector<std::u16string>& words = _filterDB[word.front()];
    if (std::ranges::find(words, word) == words.end()) words.push_back(std::move(word));
}

const std::u16string* WordFilter::FindAt(std::u16string_view rest) const {
    // Needs a non-empty rest; both callers stop before text.size().
    const auto words = _filterDB.find(rest.front());
    if (words == _filterDB.end()) return nullptr;
    // With "ab" added before "abc", the text "abcd" becomes "**cd".
    for (const std::u16string& word : words->second)
        if (rest.starts_with(word)) return &word;
    return nullptr;
}

bool WordFilter::HasWordIn(std::string_view input) const {
    const std::u16string text = ToUtf16(input);
    for (size_t i = 0; i < text.size(); ++i)
        if (FindAt(std::u16string_view(text).substr(i)) != nullptr) return true;
    return false;
}

std::string WordFilter::Replace(std::string_view input) const {
    const std::u16string text = ToUtf16(input);
    std::u16string result;
    for (size_t i = 0; i < text.size();) {
        const std::u16string* const word = FindAt(std::u16string_view(text).substr(i));
        result += word == nullptr ? std::u16string(1, text[i]) : std::u16string(word->size(), u'*');
        i += word == nullptr ? 1 : word->size();
    }
    return ToUtf8(result);
}
