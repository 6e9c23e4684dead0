#pragma once

#include "ui/testing/PressHunt.h"

#include <iterator>

namespace game {

/// Presses everything while the server refuses each request, and then again while it doesn't. A refusal must not look
/// like a success, so it tells what has changed in the player's data, and which new texts both presses show. It also
/// tells which refusals put nothing on the screen that a success doesn't.
class RefusalHunt : public PressHunt {
public:
    using PressHunt::PressHunt;

    void Run() override {
        PressHunt::Run();
        for (const Refusal& refusal : refusals) Compare(refusal);
    }

private:
    struct Refusal {
        Way way;
        std::vector<std::string> requests;
        std::set<Text> news;
        /// What was on the screen in the end.
        std::set<Text> texts;
    };

    /// What the press puts on the screen, if only for a moment.
    std::set<Text> PressAndRead(const std::string& path, const std::set<Text>& before) {
        std::set<Text> texts, news;
        Tap(path);
        settle([&] { Read(texts); });
        std::ranges::set_difference(texts, before, std::inserter(news, news.end()));
        return news;
    }

    bool Try(const Way& way) override {
        const Sight before = Look();
        game.TakePaths();
        game.Fail("", "^Refused.");
        const std::set<Text> news = PressAndRead(way.back(), before.texts);
        game.Answer("", practice::Answerer());
        const std::vector<std::string> requests = TakeRequests();
        if (requests.empty()) return false;
        const Sight after = Look();
        refusals.push_back({way, requests, news, after.texts});
        for (const auto& [path, text] : after.data) {
            const auto old = before.data.find(path);
            const std::string was = old == before.data.end() ? "missing" : old->second;
            if (was != text) Tell(way, requests, "DATA " + path + ": " + was + " -> " + text);
        }
        for (const auto& [path, text] : before.data) {
            if (!after.data.contains(path)) Tell(way, requests, "DATA " + path + ": " + text + " -> missing");
        }
        return true;
    }

    void Compare(const Refusal& refusal) {
        const auto& [way, requests, newsOfRefusal, texts] = refusal;
        if (!GoAfresh(way)) return Tell(way, requests, "NOT REACHED AGAIN");
        const std::set<Text> news = PressAndRead(way.back(), Look().texts);
        if (std::ranges::includes(news, newsOfRefusal)) Tell(way, requests, "SILENT");
        for (const Text& text : newsOfRefusal) {
            if (news.contains(text)) Tell(way, requests, (texts.contains(text) ? "SAME " : "BRIEFLY ") + Write(text));
        }
    }

    std::vector<Refusal> refusals;
};

}  // namespace game
