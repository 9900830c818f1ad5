#include "engine/scenefile/SceneText.h"

#include <stdexcept>

namespace engine {

namespace {

// What ends a line early; its message is reported with the line's number.
struct SyntaxError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

constexpr std::string_view wordEnds = " \t\r\n,()[]=\"";
constexpr int32_t deepestBrackets = 32;

class SceneReader {
public:
    explicit SceneReader(std::string_view text) : text(text) {}

    int32_t GetLine() const { return line; }
    bool AtEnd() const { return position >= text.size(); }

    // Skips empty lines and comments, and answers how far the next line is indented.
    size_t GoToNextLine() {
        while (!AtEnd()) {
            size_t indent = 0;
            while (!AtEnd() && (text[position] == ' ' || text[position] == '\t')) {
                indent += text[position] == '\t' ? 2 : 1;
                ++position;
            }
            SkipBlanks(false);
            if (AtEnd() || text[position] != '\n') return indent;
            Advance();
        }
        return 0;
    }

    void SkipRestOfLine() {
        while (!AtEnd() && text[position] != '\n') ++position;
    }

    bool AtLineEnd() {
        SkipBlanks(false);
        return AtEnd() || text[position] == '\n';
    }

    bool Take(char expected) {
        if (AtEnd() || text[position] != expected) return false;
        Advance();
        return true;
    }

    std::string ReadName() {
        if (!AtEnd() && text[position] == '"') return ReadQuoted();
        std::string word = ReadWord();
        if (word.empty()) throw SyntaxError("a name is missing");
        return word;
    }

    SceneItem ReadItem(int32_t depth = 0) {
        SceneItem item;
        item.value = ReadValue(depth);
        if (item.value.bracket == 0 && !item.value.quoted && Take('=')) {
            item.name = std::move(item.value.text);
            item.value = ReadValue(depth);
        }
        return item;
    }

private:
    void Advance() {
        if (text[position++] == '\n') ++line;
    }

    // Also steps over comments, and over line ends inside brackets. A colour (#40a0ff) is no comment.
    void SkipBlanks(bool linesToo) {
        while (!AtEnd()) {
            const char c = text[position];
            const char next = position + 1 < text.size() ? text[position + 1] : '\n';
            if (c == '#' && (next == ' ' || next == '\r' || next == '\n')) {
                SkipRestOfLine();
            } else if (c == ' ' || c == '\t' || c == '\r' || (linesToo && (c == '\n' || c == ','))) {
                Advance();
            } else {
                return;
            }
        }
    }

    std::string ReadWord() {
        const size_t start = position;
        while (!AtEnd() && wordEnds.find(text[position]) == std::string_view::npos) ++position;
        return std::string(text.substr(start, position - start));
    }

    std::string ReadQuoted() {
        std::string result;
        Advance();
        while (!AtEnd() && text[position] != '"' && text[position] != '\n') {
            char c = text[position];
            if (c == '\\' && position + 1 < text.size()) {
                Advance();
                c = text[position];
                if (c == 'n') c = '\n';
                if (c == 't') c = '\t';
            }
            result += c;
            Advance();
        }
        if (!Take('"')) throw SyntaxError("a text is not closed");
        return result;
    }

    SceneValue ReadValue(int32_t depth) {
        if (depth > deepestBrackets) throw SyntaxError("too many brackets inside each other");
        SceneValue value;
        value.line = line;
        if (AtEnd()) throw SyntaxError("a value is missing");
        if (text[position] == '"') {
            value.text = ReadQuoted();
            value.quoted = true;
            return value;
        }
        if (text[position] != '[') value.text = ReadWord();
        if (Take('(')) {
            value.bracket = '(';
            ReadItems(value, ')', depth);
        } else if (value.text.empty() && Take('[')) {
            value.bracket = '[';
            ReadItems(value, ']', depth);
        } else if (value.text.empty()) {
            throw SyntaxError(std::string("unexpected '") + text[position] + "'");
        }
        return value;
    }

    void ReadItems(SceneValue& value, char closing, int32_t depth) {
        while (true) {
            SkipBlanks(true);
            if (AtEnd()) throw SyntaxError("a bracket is not closed");
            if (Take(closing)) return;
            value.items.push_back(ReadItem(depth + 1));
        }
    }

    std::string_view text;
    size_t position = 0;
    int32_t line = 1;
};

// What throws leaves the part of the line that it could read.
void ReadNode(SceneReader& reader, SceneNode& node) {
    node.line = reader.GetLine();
    node.changesTemplate = reader.Take('~');
    node.name = reader.ReadName();
    while (!reader.AtLineEnd()) {
        SceneItem item = reader.ReadItem();
        if (item.name.empty() && item.value.IsWord(":")) {
            if (reader.AtLineEnd()) throw SyntaxError("the name of a template is missing");
            node.templateName = reader.ReadName();
        } else {
            node.items.push_back(std::move(item));
        }
    }
}

// An open bracket takes the rest of the file for its own: then only its first line is given up.
void SkipFault(SceneReader& reader, const SceneReader& lineStart) {
    if (reader.AtEnd()) reader = lineStart;
    reader.SkipRestOfLine();
}

void WriteQuoted(std::string& into, std::string_view text) {
    into += '"';
    for (const char c : text) {
        if (c == '\n') {
            into += "\\n";
            continue;
        }
        if (c == '"' || c == '\\') into += '\\';
        into += c;
    }
    into += '"';
}

bool NeedsQuotes(std::string_view text) {
    return text.empty() || text.find_first_of(wordEnds) != std::string_view::npos || text == "#";
}

void WriteValue(std::string& into, const SceneValue& value);

void WriteItem(std::string& into, const SceneItem& item) {
    if (!item.name.empty()) into += item.name + "=";
    WriteValue(into, item.value);
}

void WriteValue(std::string& into, const SceneValue& value) {
    if (value.quoted || (value.bracket == 0 && NeedsQuotes(value.text)))
        WriteQuoted(into, value.text);
    else
        into += value.text;
    if (value.bracket == 0) return;
    into += value.bracket;
    for (size_t i = 0; i < value.items.size(); ++i) {
        if (i > 0) into += ' ';
        WriteItem(into, value.items[i]);
    }
    into += value.bracket == '(' ? ')' : ']';
}

void WriteNodes(std::string& into, const std::vector<SceneNode>& nodes, size_t depth) {
    for (const SceneNode& node : nodes) {
        into.append(depth * 2, ' ');
        if (node.changesTemplate) into += '~';
        if (NeedsQuotes(node.name))
            WriteQuoted(into, node.name);
        else
            into += node.name;
        if (!node.templateName.empty()) into += " : " + node.templateName;
        for (const SceneItem& item : node.items) {
            into += ' ';
            WriteItem(into, item);
        }
        into += '\n';
        WriteNodes(into, node.children, depth + 1);
    }
}

}  // namespace

std::vector<SceneNode> ParseSceneText(std::string_view text, std::vector<SceneProblem>& problems) {
    std::vector<SceneNode> roots;
    struct Level {
        size_t indent;
        SceneNode* node;
    };
    // Pointers into the lists stay valid: only the last node of each list is still being added to.
    std::vector<Level> open;
    SceneReader reader(text);
    while (true) {
        const size_t indent = reader.GoToNextLine();
        if (reader.AtEnd()) return roots;
        while (!open.empty() && open.back().indent >= indent) open.pop_back();
        const SceneReader lineStart = reader;
        SceneNode node;
        try {
            ReadNode(reader, node);
        } catch (const SyntaxError& error) {
            problems.push_back({lineStart.GetLine(), error.what()});
            SkipFault(reader, lineStart);
            if (node.name.empty()) continue;
        }
        std::vector<SceneNode>& siblings = open.empty() ? roots : open.back().node->children;
        siblings.push_back(std::move(node));
        open.push_back({indent, &siblings.back()});
    }
}

std::vector<SceneItem> ParseStyleText(std::string_view text, std::vector<SceneProblem>& problems) {
    std::vector<SceneItem> styles;
    SceneReader reader(text);
    while (true) {
        reader.GoToNextLine();
        if (reader.AtEnd()) return styles;
        const SceneReader lineStart = reader;
        try {
            SceneItem style;
            style.name = reader.ReadName();
            if (reader.AtLineEnd() || !reader.Take('=') || reader.AtLineEnd())
                throw SyntaxError("expected: name = value");
            style.value = reader.ReadItem().value;
            if (!reader.AtLineEnd()) throw SyntaxError("one value a line");
            styles.push_back(std::move(style));
        } catch (const SyntaxError& error) {
            problems.push_back({lineStart.GetLine(), error.what()});
            SkipFault(reader, lineStart);
        }
    }
}

std::string WriteSceneText(const std::vector<SceneNode>& nodes) {
    std::string result;
    WriteNodes(result, nodes, 0);
    return result;
}

std::string WriteSceneValue(const SceneValue& value) {
    std::string result;
    WriteValue(result, value);
    return result;
}

}  // namespace engine
