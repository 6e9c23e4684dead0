#pragma once

#include "core/json/Dot.h"
#include "engine/base/Text.h"
#include "engine/scene/World.h"
#include "engine/ui/TextWidget.h"
#include "engine/ui/UIRoot.h"
#include "gamedata/PlayerData.h"
#include "practice/Game.h"
#include "service/Hub.h"
#include "shell/hierarchy/HierarchyHelper.h"
#include "ui/testing/ScreenCheck.h"

#include <algorithm>
#include <deque>
#include <functional>
#include <iostream>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace game {

/// Presses everything while the server refuses each request, and then again while it doesn't. A refusal must not look
/// like a success, so it tells what has changed in the player's data, and which new texts both presses show. It also
/// tells which refusals put nothing on the screen that a success doesn't.
///
/// The hunt for losses ends the session with each request, and tells where the game goes on as if nothing had happened.
class RefusalHunt {
public:
    enum class Kind { Refusals, Losses };

    /// Opens the screen where the hunt begins; false if that fails.
    using Arrive = std::function<bool()>;
    /// Lets frames pass until the server has answered and nothing moves, and calls back after each.
    using Settle = std::function<void(const std::function<void()>& onFrame)>;

    /// Controls that mustn't be pressed, by their paths.
    using IsSpared = std::function<bool(const std::string& path)>;

    RefusalHunt(Kind kind, practice::Game& game, Arrive arrive, Settle settle, IsSpared isSpared)
        : kind(kind), game(game), arrive(std::move(arrive)), settle(std::move(settle)), isSpared(std::move(isSpared)) {}

    void Run() {
        constexpr size_t kMostPresses = 60, kDeepest = 2;
        std::deque<Way> ways{{}};
        for (size_t presses = 0; !ways.empty(); ways.pop_front()) {
            const Way way = ways.front();
            if (!Go(way)) continue;
            for (const std::string& path : FindNewControls(way)) {
                if (isSpared(path) || !known.insert(path).second || ++presses > kMostPresses) continue;
                Way next = way;
                next.push_back(path);
                if (!Go(way)) break;
                if (!PressRefused(next) && next.size() < kDeepest) ways.push_back(next);
            }
        }
        for (const Refusal& refusal : refusals) Compare(refusal);
    }

private:
    /// The controls that are pressed one after the other.
    using Way = std::vector<std::string>;

    /// The player's data, and the texts on the screen.
    struct Sight {
        std::map<std::string, std::string> data;
        std::set<std::string> texts;
    };
    struct Refusal {
        Way way;
        std::string requests;
        std::set<std::string> news;
        /// What was on the screen in the end.
        std::set<std::string> texts;
    };

    static void Flatten(const Value& data, const std::string& path, std::map<std::string, std::string>& flat) {
        if (const auto* table = data.As<Table>()) {
            for (const auto& [name, value] : *table) Flatten(value, path + "." + name, flat);
        } else if (const auto* list = data.As<List>()) {
            for (size_t i = 0; i < list->Size(); ++i) Flatten((*list)[i], path + "." + ToText(i), flat);
        } else {
            flat[path] = data.ToText();
        }
    }

    /// Countdowns change by themselves.
    static bool IsTime(const std::string& text) {
        const size_t colon = text.find(':');
        return colon != text.npos && colon > 0 && std::isdigit(text[colon - 1]) && std::isdigit(text[colon + 1]);
    }

    static void Read(std::set<std::string>& texts) {
        for (const UIRoot* root : UIRoot::GetAll()) {
            for (const TextWidget* text : root->GetSceneObject().GetAllBelow<TextWidget>()) {
                if (!text->IsVisible() || text->GetText().empty() || IsTime(text->GetText())) continue;
                texts.insert(Shorten(GetTransformPath(text->GetSceneObject())) + ": " + text->GetText());
            }
        }
    }

    static Sight Look() {
        Sight sight;
        Flatten(GetPlayerData(), "", sight.data);
        // Some requests leave the refusal itself there.
        for (const char* field : {".serverError", ".fatal", ".retry"}) sight.data.erase(field);
        Read(sight.texts);
        return sight;
    }

    bool Go(const Way& way) {
        if (QZ::Lumox::Hub::Instance().State() != QZ::Lumox::HubState::Connected) game.LogInAgain();
        if (!arrive()) return false;
        start = FindPaths();
        for (const std::string& path : way) {
            start = FindPaths();
            if (!Tap(path)) return false;
            settle({});
        }
        return true;
    }

    static std::set<std::string> FindPaths() {
        std::set<std::string> paths;
        for (const ReachableControl& control : FindReachableControls()) paths.insert(control.path);
        return paths;
    }

    /// The controls of the view, or those that the last press has shown.
    std::vector<std::string> FindNewControls(const Way& way) const {
        std::vector<std::string> paths;
        for (const ReachableControl& control : FindReachableControls()) {
            if (way.empty() || !start.contains(control.path)) paths.push_back(control.path);
        }
        return paths;
    }

    static bool Tap(const std::string& path) {
        const auto controls = FindReachableControls();
        const auto control = std::ranges::find(controls, path, &ReachableControl::path);
        if (control == controls.end()) return false;
        GetInput().PressFinger(0, control->place);
        RunFrame(0.05f);
        GetInput().Release(0);
        if (control->isInput) GetInput().Type("12");
        return true;
    }

    /// What the press puts on the screen, if only for a moment.
    std::set<std::string> PressAndRead(const std::string& path, const std::set<std::string>& before) {
        std::set<std::string> texts, news;
        Tap(path);
        settle([&] { Read(texts); });
        std::ranges::set_difference(texts, before, std::inserter(news, news.end()));
        return news;
    }

    /// False when the press asked the server nothing.
    bool PressRefused(const Way& way) {
        const Sight before = Look();
        game.TakePaths();
        game.Fail("", "^Refused.", {{"fatal", kind == Kind::Losses}});
        const std::set<std::string> news = PressAndRead(way.back(), before.texts);
        game.Answer("", practice::Answerer());
        std::string requests;
        for (const std::string& path : game.TakePaths()) {
            if (path != "/telemetry" && path != "/util/ping") requests += " " + path;
        }
        if (requests.empty()) return false;
        if (kind == Kind::Losses) {
            const bool goesOn = QZ::Lumox::Hub::Instance().State() == QZ::Lumox::HubState::Connected;
            if (goesOn) Tell({.way = way, .requests = requests}, "UNNOTICED");
            return true;
        }
        const Sight after = Look();
        refusals.push_back({way, requests, news, after.texts});
        for (const auto& [path, text] : after.data) {
            const auto old = before.data.find(path);
            const std::string was = old == before.data.end() ? "missing" : old->second;
            if (was != text) Tell(refusals.back(), "DATA " + path + ": " + was + " -> " + text);
        }
        for (const auto& [path, text] : before.data) {
            if (!after.data.contains(path)) Tell(refusals.back(), "DATA " + path + ": " + text + " -> missing");
        }
        return true;
    }

    /// The login gives the player back what the presses before have spent.
    void Compare(const Refusal& refusal) {
        game.LogInAgain();
        const Way start(refusal.way.begin(), refusal.way.end() - 1);
        if (!Go(start)) return Tell(refusal, "NOT REACHED AGAIN");
        const std::set<std::string> news = PressAndRead(refusal.way.back(), Look().texts);
        if (std::ranges::includes(news, refusal.news)) Tell(refusal, "SILENT");
        for (const std::string& text : refusal.news) {
            if (news.contains(text)) Tell(refusal, (refusal.texts.contains(text) ? "SAME " : "BRIEFLY ") + text);
        }
    }

    /// Only the names that tell a player's way from another.
    static std::string Shorten(const std::string& path) {
        std::string text;
        for (const std::string& name : Split(path, '/')) {
            const bool isTold =
                !name.starts_with('(') && !name.ends_with("(Clone)") && name != "Screens" && name != "Menus";
            if (isTold) text += (text.empty() ? "" : "/") + name;
        }
        return text;
    }

    static void Tell(const Refusal& refusal, const std::string& what) {
        std::string way;
        for (const std::string& path : refusal.way) way += (way.empty() ? "" : " > ") + Shorten(path);
        std::cout << way << " |" << refusal.requests << " | " << what << std::endl;
    }

    const Kind kind;
    practice::Game& game;
    const Arrive arrive;
    const Settle settle;
    const IsSpared isSpared;
    /// The controls before the last press.
    std::set<std::string> start;
    std::set<std::string> known;
    std::vector<Refusal> refusals;
};

}  // namespace game
