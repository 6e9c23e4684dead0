/*
 * Disturbs the connection of a running client at random. A test calls `Stir` again and again; each
 * call may first end the lasting troubles and then start a new one, so several can overlap. `End`
 * undoes what would otherwise last: a stopped server, a refused path, the delay and the missing
 * network. The other troubles are over after a few replies or before their method returns.
 */
#pragma once

#include "engine/base/maths/Random.h"
#include "engine/device/NetworkKind.h"
#include "engine/frame/Frame.h"
#include "engine/scene/World.h"
#include "practice/Server.h"
#include "service/Hub.h"

#include <chrono>
#include <map>
#include <string>
#include <vector>

namespace game {

/// Random problems between the player and the server: slow, lost and refused replies, a restart of the server, a lost
/// network, and a client in the background.
class Troubles {
public:
    Troubles(practice::Server& server, uint64_t seed) : server(server), random(seed) {}
    // The faked network doesn't belong to this object, so it has to be restored here. The server
    // must still exist at this point.
    ~Troubles() { End(); }

    /// Sometimes ends old problems, or starts one and returns its description. Can refuse requests to these paths.
    std::string Stir(const std::map<std::string, int>& paths) {
        // Troubles last about 10 calls on average, and a new one is tried in about one call of 50.
        if (Chance(10)) End();
        if (!Chance(2)) return "";
        // The draw is from 0 to 9. Both 8 and 9 lead to `Refuse`, so it is tried twice as often as
        // each other trouble.
        switch (random.Range(0, 10)) {
            case 0: return Delay();
            case 1: return LoseReplies();
            case 2: return SendStatus();
            case 3: return Stop();
            case 4: return EndSessions();
            case 5: return CutNetwork();
            case 6: return LogOut();
            case 7: return PutAside();
            default: return Refuse(paths);
        }
    }

    void End() {
        // The exchange clears the flag, so the server is started only if `Stop` has stopped it,
        // and a second call of `End` doesn't start it again.
        if (std::exchange(isStopped, false)) server.Start();
        if (!refused.empty()) server.Answer(std::exchange(refused, ""), practice::Answerer());
        server.Delay("", std::chrono::milliseconds(0));
        PretendNetwork(engine::NetworkKind::Local);
    }

private:
    bool Chance(int percent) { return random.Range(0, 100) < percent; }
    // Gives 1 to 3, since the upper bound is excluded.
    int CountReplies() { return random.Range(1, 4); }

    std::string Delay() {
        server.Delay("", std::chrono::milliseconds(random.Range(10, 100)));
        return "replies are slow";
    }

    std::string LoseReplies() {
        const int count = CountReplies();
        if (Chance(50)) server.Drop("", count);
        else server.CutOff("", count);
        return "replies are lost";
    }

    std::string SendStatus() {
        const int status = Chance(50) ? 503 : 404;
        server.SendStatus("", status, CountReplies());
        return "the server answers with a status";
    }

    std::string Stop() {
        server.Stop();
        isStopped = true;
        return "the server stops";
    }

    std::string EndSessions() {
        server.EndSessions();
        return "the server ends the sessions";
    }

    static std::string CutNetwork() {
        PretendNetwork(engine::NetworkKind::None);
        return "the network is gone";
    }

    static std::string LogOut() {
        // An empty description tells the caller that nothing was done.
        if (!QZ::Lumox::Hub::Exists()) return "";
        QZ::Lumox::Hub::Instance().Disconnect(true);
        return "the player is logged out";
    }

    std::string PutAside() {
        // The focus goes before the pause and returns after it, so the two are undone in reverse
        // order.
        engine::World::Get().Focus(false);
        engine::World::Get().Pause(true);
        // One time in five the absence takes 300 frames of 0.3 s, which is 90 s; otherwise it has
        // 0 to 9 frames, at most 2.7 s.
        engine::RunFrames(Chance(20) ? 300 : random.Range(0, 10), 0.3f);
        engine::World::Get().Pause(false);
        engine::World::Get().Focus(true);
        return "the program was in the background";
    }

    std::string Refuse(const std::map<std::string, int>& paths) {
        // Only one path is refused at a time, because `refused` has room for one and `End` must
        // restore it.
        if (paths.empty() || !refused.empty()) return "";
        // Only the keys of the map matter here. A map has no index, so the iterator is advanced by
        // the drawn number.
        const std::string& path = std::next(paths.begin(), random.Range(0, int(paths.size())))->first;
        // Don't refuse these: they have their own answerers, which End would replace by the answer files.
        for (const char* special : {"/auth/", "/user/", "/account/", "/config/", "/master", "/push/"}) {
            if (path.starts_with(special)) return "";
        }
        refused = path;
        server.Fail(path, "ID_LUMOX_ERROR_UNKNOWN");
        return "the server refuses " + path;
    }

    practice::Server& server;
    engine::Random random;
    bool isStopped = false;
    // The path that `End` has to restore, or empty if none is refused.
    std::string refused;
};

}  // namespace game
