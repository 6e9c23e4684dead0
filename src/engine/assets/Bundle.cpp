/*
 * Packs named files into one file and serves assets out of it again. Opening a bundle reads the
 * whole file into content, and Index enters each asset in source as a function that cuts its bytes
 * out when asked; the loading functions then go through source. Opened bundles also join a shared
 * list that FindInOpen searches. The functions that answer later run as tasks across frames, so
 * they hold the bundle by a Ref and test it again after waiting.
 */
#include "engine/assets/Bundle.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Files.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Numbers.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"

#include <future>
#include <ranges>

namespace engine {

DESCRIBE_MEMBERS(Bundle)

static Global<std::vector<Ref<Bundle>>> openBundles;

// The file starts with this line. Each asset follows as a line "<size> <name>" and its bytes.
static constexpr std::string_view kFirstLine = "bundle 1\n";

// Sizes count bytes, so contents may hold line breaks and zeros. A name must not hold a line
// break, since that ends its line. "a.txt" with "Hello" becomes "5 a.txt\nHello".
std::string MakeBundle(const std::map<std::string, std::string>& files) {
    std::string content(kFirstLine);
    for (auto& [name, bytes] : files) content += std::to_string(bytes.size()) + " " + name + "\n" + bytes;
    return content;
}

bool WriteBundle(const std::filesystem::path& file, const std::map<std::string, std::string>& files) {
    return WriteFile(file, MakeBundle(files));
}

// Jumps from entry to entry by size, without looking into the contents. In "bundle 1\n5
// a.txt\nHello", at is 9, blank 10, end 16 and start 17, so the next at is 22, the end of the
// content. The first line alone is a valid, empty bundle.
bool Bundle::Index() {
    if (!content.starts_with(kFirstLine)) return false;
    for (size_t at = kFirstLine.size(); at < content.size();) {
        const size_t blank = content.find(' ', at);
        const size_t end = content.find('\n', at);
        // A missing blank is npos, which is greater than end, so this covers it too.
        if (end == std::string::npos || blank > end) return false;
        const auto size = ParseInt64(std::string_view(content).substr(at, blank - at));
        const size_t start = end + 1;
        // Negative sizes must go before the cast. Comparing with what is left, instead of adding
        // to start, can't overflow.
        if (!size || *size < 0 || static_cast<size_t>(*size) > content.size() - start) return false;
        // The function keeps this and a position, not the bytes: the bundle must stay at its
        // address and content unchanged after indexing.
        source.Add(content.substr(blank + 1, end - blank - 1), [=, this] { return content.substr(start, *size); });
        at = start + *size;
    }
    return true;
}

Bundle* Bundle::Read(const std::filesystem::path& file, std::optional<std::string> content) {
    auto bundle = std::make_unique<Bundle>();
    bundle->SetName(file.stem());
    // Without content the bundle stays empty and Index refuses it. Moving the string out leaves
    // the optional filled, so the warning can still tell the two cases apart.
    if (content) bundle->content = std::move(*content);
    if (!bundle->Index()) {
        LogWarning(file.string() + (content ? " is no bundle" : " can't be read"));
        return nullptr;
    }
    auto& opened = static_cast<Bundle&>(KeepAsset(std::move(bundle)));
    // Refs to destroyed bundles compare equal to null; they are cleared out here.
    std::erase(*openBundles, nullptr);
    openBundles->push_back(&opened);
    return &opened;
}

Bundle* Bundle::Open(const std::filesystem::path& file) {
    return Read(file, ReadFile(file));
}

namespace {

/// A file that another thread reads.
class BackgroundRead {
public:
    explicit BackgroundRead(const std::filesystem::path& file)
        : content(std::async(std::launch::async, ReadFile, file)) {}
    // A wait of zero seconds only asks, so the frame isn't held up.
    bool KeepWaiting() const { return content.wait_for(std::chrono::seconds(0)) != std::future_status::ready; }
    std::optional<std::string> Result() { return content.get(); }

private:
    // Comes from std::async, so destroying it blocks until the read has ended.
    std::future<std::optional<std::string>> content;
};

}  // namespace

Answer<Ref<Bundle>> Bundle::OpenLater(std::filesystem::path file) {
    Answer<Ref<Bundle>> answer;
    // Everything is passed as a parameter, because the task keeps copies of those, while captures
    // would die with the lambda at the end of this statement.
    StartTask([](std::filesystem::path file, Answer<Ref<Bundle>> answer) -> Task {
        answer.Callback()(Read(file, co_await BackgroundRead(file)));
    }(std::move(file), answer));
    return answer;
}

Object* Bundle::Load(std::string_view name, const Class& type) {
    return source.LoadByName(name, type);
}

std::vector<Object*> Bundle::LoadAll(const Class& type) {
    return source.LoadAll("", type);
}

Answer<Ref<Object>> Bundle::LoadLater(std::string name, const Class& type) {
    Answer<Ref<Object>> answer;
    StartTask([](Ref<Bundle> bundle, std::string name, const Class* type, Answer<Ref<Object>> answer) -> Task {
        co_await NextFrame();
        // The bundle may be destroyed during any wait, so it is tested here and again before Load.
        const auto makings = bundle ? bundle->source.Prepare(name, *type) : AssetSource::Makings();
        for (const auto& making : makings) co_await making;
        answer.Callback()(bundle ? bundle->Load(name, *type) : nullptr);
    }(this, std::move(name), &type, answer));
    return answer;
}

Answer<std::vector<Ref<Object>>> Bundle::LoadAllLater(const Class& type) {
    Answer<std::vector<Ref<Object>>> answer;
    StartTask([](Ref<Bundle> bundle, const Class* type, Answer<std::vector<Ref<Object>>> answer) -> Task {
        constexpr double kSecondsAFrame = 0.005;
        double pause = 0;
        for (const std::string& path : bundle->source.GetPaths()) {
            // With loads of 2 ms each, the checks come at 0, 2, 4 and 6 ms, so three assets are
            // loaded before the next frame. A single slow asset can exceed the limit.
            if (GetClock().RealTime() >= pause) {
                co_await NextFrame();
                pause = GetClock().RealTime() + kSecondsAFrame;
            }
            if (!bundle) break;
            bundle->source.Load(path, *type);
        }
        const auto loaded = bundle ? bundle->LoadAll(*type) : std::vector<Object*>();
        answer.Callback()({loaded.begin(), loaded.end()});
    }(this, &type, answer));
    return answer;
}

void Bundle::GiveUpAssets() {
    for (Asset* asset : source.GetLoaded()) asset->GiveUp();
}

void Bundle::DestroyWithAssets() {
    for (Asset* asset : source.GetLoaded()) DestroyNow(asset);
    // Comes last, since source is part of the bundle.
    DestroyNow(this);
}

Object* Bundle::FindInOpen(std::string_view path, const Class& type) {
    // A copy, since loading may open further bundles.
    const std::vector<Ref<Bundle>> bundles = *openBundles;
    // Bundles destroyed by a load during the search are null here and skipped.
    for (const Ref<Bundle>& bundle : bundles | std::views::reverse) {
        if (Object* found = bundle ? bundle->source.Load(path, type) : nullptr) return found;
    }
    return nullptr;
}

}  // namespace engine
