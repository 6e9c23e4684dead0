#pragma once

#include "core/bytes/Encoding.h"
#include "engine/testing/SceneTest.h"
#include "realtime/Replication.h"
#include "realtime/session/Game.h"
#include "realtime/transport/NetworkFactory.h"
#include "realtime/transport/TextCommand.h"

namespace game {

/// The bytes of a text like "01 36 00".
inline std::string FromHex(std::string_view hex) {
    std::string bytes;
    for (size_t i = 0; i + 1 < hex.size(); i += 3)
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

/// A transport whose server is the test.
class ScriptedNetwork : public QZ::Lumox::Network {
public:
    struct Sent {
        uint32_t target;
        QZ::Lumox::Channel channel;
        std::string bytes;
    };

    void Connect(const std::string&, uint32_t) override { OnConnect(); }
    void Disconnect(bool) override { OnDisconnect(""); }
    void SendTo(uint32_t playerId, const QZ::Lumox::Packet& packet) override {
        sent.push_back({playerId, packet.Channel, std::string(packet.Data.ToArraySegment())});
    }
    void Broadcast(const QZ::Lumox::Packet& packet) override { SendTo(BroadcastId, packet); }

    /// Delivers a text command.
    void Say(const std::string& text, uint32_t senderId = HostId) {
        OnReceive(senderId, {QZ::Lumox::Channel::Manager_Reliable, text});
    }
    void SayRoster(const std::vector<uint32_t>& playerIds) {
        List records;
        for (const uint32_t id : playerIds) records.Add(Table{{"id", id}, {"uid", 1000 + id}});
        Say(QZ::Lumox::TextCommand{"roster", records}.ToString());
    }

    std::vector<Sent> TakeSent() { return std::exchange(sent, {}); }
    std::vector<std::string> TakeBytes() {
        std::vector<std::string> bytes;
        for (const Sent& packet : TakeSent()) bytes.push_back(packet.bytes);
        return bytes;
    }

private:
    std::vector<Sent> sent;
};

/// For tests of what components send to other players and get from them. Replication is in its local form until Join.
class SessionTest : public SceneTest {
protected:
    static constexpr uint32_t kLocalId = 3;

    SessionTest() { InitializeReplication(); }

    /// Joins a session of these players, the first of whom hosts.
    void Join(const std::vector<uint32_t>& playerIds = {kLocalId, 7}) {
        QZ::Lumox::NetworkFactory::Register<ScriptedNetwork>("scripted");
        session = std::make_unique<QZ::Lumox::Game>(QZ::Lumox::GameParams{.ConnId = kLocalId, .Url = "scripted://x"});
        Network().SayRoster(playerIds);
        Replication::SetGame(*session);
    }
    /// Joins, and spawns a hero whose component calls its copies in the others' games.
    template <class T>
    SceneObject& SpawnHeroWith() {
        Join();
        auto& prefab = SceneObject::CreateTemplate("Hero");
        ReplicationView::Observe(prefab.Add<T>());
        Replication::RegisterPrefab(&prefab);
        return *Replication::Instantiate(&prefab, Vec3(0), Quat());
    }
    ScriptedNetwork& Network() { return static_cast<ScriptedNetwork&>(session->Network()); }

    /// The packets that a flush sends.
    std::vector<std::string> TakePackets() {
        Replication::Flush();
        return Network().TakeBytes();
    }
    static void Receive(uint32_t senderId, std::string bytes) {
        Replication::Receive(senderId, QZ::Buffer(std::move(bytes), false));
    }

    std::unique_ptr<QZ::Lumox::Game> session;
};

}  // namespace game
