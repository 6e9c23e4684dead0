#pragma once

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/maths/Random.h"
#include "engine/base/system/Faults.h"
#include "engine/base/text/Format.h"
#include "engine/frame/Frame.h"
#include "engine/testing/Environment.h"
#include "gamedata/PlayerData.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "practice/Damage.h"
#include "practice/FieldDamage.h"
#include "practice/GameServer.h"
#include "service/Hub.h"

#include <ctime>
#include <functional>
#include <gtest/gtest-spi.h>
#include <iostream>
#include <map>
#include <mutex>
#include <set>

namespace game {

/// Lets a player do the same thing again and again, each time with another damaged field in the server's answers. Fails
/// on each uncaught exception and on what takes very long; sanitizers find the rest.
class DamageHunt : public Tracked {
public:
    struct Options {
        /// How many damages of each action are tried; 0 for all.
        int most = 0;
        /// Chooses them.
        uint64_t seed = 1;
        /// Prints each damage before it happens: after a crash, the last line tells the cause.
        bool isLoud = false;
    };

    /// From the environment variables DAMAGE_STEPS and DAMAGE_SEED.
    static Options ReadOptions(int most = 0) {
        return {.most = int(ReadEnvironment("DAMAGE_STEPS", most)),
                .seed = uint64_t(ReadEnvironment("DAMAGE_SEED", 1)),
                .isLoud = true};
    }

    DamageHunt(practice::GameServer& game, const Options& options)
        : game(game), options(options), random(options.seed) {
        FaultListeners().Add({this, [this](std::string_view where, std::string_view error) {
                                  const std::lock_guard guard(lock);
                                  faults.push_back(Format("{0}: {1}", where, error));
                              }});
    }

    /// Repeats the action, each time with one damaged field in a reply or push that it brings.
    void Repeat(const std::string& action, const std::function<void()>& act) {
        std::vector<Trial> trials;
        for (const auto& [source, reply] : Listen(act)) {
            for (practice::FieldDamage& damage : practice::FieldDamage::FindAll(reply)) {
                if (tried.insert(source + damage.ToText()).second) trials.push_back({source, std::move(damage)});
            }
        }
        for (const Trial& trial : Choose(std::move(trials))) {
            game.Spoil([trial](const std::string& path, Table& reply) {
                if (GetSource(path, reply) == trial.source) trial.damage.Apply(reply);
            });
            Try(Format("{0}, {1}: {2}", action, trial.source, trial.damage.ToText()), act);
            Mend();
        }
    }

    /// Damages the player's data field by field while the open screens show it. Each damage costs only a frame.
    void DamagePlayer(const std::string& place) {
        std::vector<Trial> trials;
        for (practice::FieldDamage& damage : practice::FieldDamage::FindAll({{"result", CopyPlayer()}}))
            trials.push_back({"the player's data", std::move(damage)});
        for (const auto& [source, damage] : Choose(std::move(trials))) {
            if (damage.place.size() < 2) continue;
            const std::string& part = damage.place[1];
            std::string path = part;
            for (size_t i = 2; i < damage.place.size(); ++i) path += "." + damage.place[i];
            Try(Format("{0}, {1}: {2}", place, source, damage.ToText()), [&] {
                DataLookupsCache::Instance().SetCache(path, damage.replacement);
                TellPlayerData(part);
            });
            DataLookupsCache::Instance().SetCache(part, CopyPlayer()[part], true);
            TellPlayerData(part);
        }
        game.LogInAgain();
    }

    /// Repeats the action with many damaged fields of the player's data at a time, since there are thousands of them.
    void RepeatWithDamagedPlayer(const std::string& action, const std::function<void()>& act) {
        constexpr int kRounds = 20;
        for (int round = 0; round < std::min(kRounds, options.most > 0 ? options.most : kRounds); ++round) {
            const uint64_t seed = options.seed * 1000 + round;
            const float probability = round % 2 == 0 ? 0.02f : 0.1f;
            Table damaged = CopyPlayer();
            practice::Damage(seed, probability).Apply(damaged);
            Try(Format("{0}, the player's data with seed {1}", action, seed), [&] {
                DataLookupsCache::Instance().CacheData(damaged);
                act();
            });
            Mend();
        }
    }

private:
    struct Trial {
        std::string source;
        practice::FieldDamage damage;
    };

    /// Managers keep parts of the data in a form of their own.
    static void TellPlayerData(const std::string& part) {
        GameDataLumoxManager::Instance().ProcessIncomingData(Table{{part, GetPlayerData()[part]}}, false);
        RunFrame(0.1f);
    }

    /// Replies are known by their paths, and pushes by what they tell whom.
    static std::string GetSource(const std::string& path, const Table& reply) {
        return path.empty() ? reply["component"].ToText() + "." + reply["message"].ToText() : path;
    }

    std::map<std::string, Table> Listen(const std::function<void()>& act) {
        auto heard = std::make_shared<std::map<std::string, Table>>();
        game.Spoil([heard](const std::string& path, Table& reply) { heard->emplace(GetSource(path, reply), reply); });
        act();
        game.Spoil({});
        return *heard;
    }

    std::vector<Trial> Choose(std::vector<Trial> trials) {
        if (options.most == 0 || int(trials.size()) <= options.most) return trials;
        std::vector<Trial> chosen;
        for (int i = 0; i < options.most; ++i) {
            const auto next = trials.begin() + random.Range(0, int(trials.size()));
            chosen.push_back(std::move(*next));
            trials.erase(next);
        }
        return chosen;
    }

    void Try(const std::string& trial, const std::function<void()>& act) {
        if (options.isLoud) std::cout << trial << std::endl;
        constexpr double kLongest = 5;
        const double begin = GetCpuTime();
        {
            // A screen that doesn't open, or lacks a button, is no fault here.
            testing::TestPartResultArray ignored;
            const testing::ScopedFakeTestPartResultReporter reporter(&ignored);
            try {
                act();
            } catch (const std::exception& error) {
                if (options.isLoud) std::cout << "    " << error.what() << std::endl;
            }
        }
        const double seconds = GetCpuTime() - begin;
        if (seconds > kLongest) ADD_FAILURE() << trial << " took " << seconds << " s";
        const std::lock_guard guard(lock);
        for (const std::string& fault : std::exchange(faults, {})) {
            if (told.insert(fault).second) ADD_FAILURE() << trial << ": " << fault;
        }
    }

    /// Restores the player's data.
    void Mend() {
        constexpr int kTrialsOfASession = 50;
        game.Spoil({});
        const bool isConnected = QZ::Lumox::Hub::Instance().State() == QZ::Lumox::HubState::Connected;
        if (!isConnected || ++trials % kTrialsOfASession == 0) game.LogInAgain();
        DataLookupsCache::Instance().CacheData(CopyPlayer());
    }

    Table CopyPlayer() const { return QZ::Dot::Object("", QZ::JSON::Parse(player)); }

    /// The CPU time of this thread, in seconds.
    static double GetCpuTime() {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
    }

    practice::GameServer& game;
    const Options options;
    Random random;
    /// As JSON, since what managers do to their shared parts must not damage it.
    const std::string player = QZ::JSON::Stringify(GetPlayerData()).value();
    std::set<std::string> tried;
    int trials = 0;

    /// Other threads fail, too.
    std::mutex lock;
    std::vector<std::string> faults;
    std::set<std::string> told;
};

}  // namespace game
