#include "practice/Answers.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Files.h"

namespace practice {

using namespace QZ;

static Value FillText(const std::string& text, const Value& facts) {
    std::string filled;
    size_t copied = 0;
    for (size_t start; (start = text.find("${", copied)) != text.npos;) {
        const size_t end = text.find('}', start);
        if (end == text.npos) break;
        const Value& fact = Dot::Find(text.substr(start + 2, end - start - 2), facts);
        if (start == 0 && end + 1 == text.size()) return fact;
        filled += text.substr(copied, start - copied) + fact.ToText();
        copied = end + 1;
    }
    return filled + text.substr(copied);
}

Value Fill(const Value& tree, const Value& facts) {
    if (auto* text = tree.As<std::string>()) return FillText(*text, facts);
    if (auto* list = tree.As<List>()) {
        List filled;
        for (const Value& item : *list) filled.Add(Fill(item, facts));
        return filled;
    }
    if (auto* table = tree.As<Table>()) {
        Table filled;
        for (const auto& [name, value] : *table) filled.Set(FillText(name, facts).ToText(), Fill(value, facts));
        return filled;
    }
    return tree;
}

static std::optional<std::string> ReadAnswer(const std::filesystem::path& folder, const std::string& name) {
    // Nobody gets files from outside of the folder.
    if (name.find("..") != name.npos) return {};
    const auto own = ReadFile(folder / name);
    return own ? own : ReadFile((folder / name).replace_filename("any.json"));
}

Value Answers::MakeResult(const Request& request, const Table& facts) const {
    if (const auto found = byPath.find(request.path); found != byPath.end() && found->second)
        return found->second(request);
    const std::string_view path = request.path;
    const std::string name = std::string(path.substr(1, path.find_last_not_of('/'))) + ".json";
    const auto text = ReadAnswer(folder, name);
    const Value result = text ? JSON::Parse(*text) : Value();
    if (result) return Fill(result, facts);
    // The game shows errors that begin with "^" as they are, and goes on.
    const std::string fault = text ? " is no JSON" : " is missing";
    return Table{{"@error", "^The practice server's answers/" + name + fault}, {"fatal", false}, {"retry", false}};
}

Table Answers::Make(const Request& request, const Table& facts) const {
    const Value made = MakeResult(request, facts);
    auto* fields = made.As<Table>();
    if (!fields) return {{"result", made}};
    Table reply, result;
    for (const auto& [name, value] : *fields) {
        if (name == "@error") reply.Set("err", value);
        else if (name == "@async") reply.Set("async", value);
        else if (name == "@bytes") reply.Set("bytes", value);
        else result.Set(name, value);
    }
    reply.Set("result", result);
    return reply;
}

}  // namespace practice
