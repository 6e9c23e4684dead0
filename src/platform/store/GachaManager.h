#pragma once

#include "platform/store/GachaAPI.h"
#include "platform/store/GachaSet.h"
#include "service/Manager.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace QZ::Lumox {

struct GachaConfig {
    /// The machines that the game has.
    std::vector<std::string> Groups = {"base"};
};

/// The gacha machines: what they have at present, the player's tokens for them, and the draws.
class GachaManager : public SubSystem {
    MANAGER(GachaManager, SubSystem)
public:
    /// By their names.
    using TokenCounts = std::map<std::string, int32_t>;

    /// Null if the server hasn't sent a set for this group.
    const GachaSet* GetGachaSet(const std::string& name) const;
    /// How many tokens the player has for a box.
    int32_t GetTokenCount(const std::string& box) const;
    /// Fetches the token counts. The callback gets all of them, also after an error.
    void Sync(const Action<const TokenCounts&>& onComplete = {});

    /// Draws once. Calls back with an error or the result.
    void PickFromBox(const std::string& group, const std::string& setName, const std::string& box,
                     const std::string& payment, const Action<std::string, GachaPickResult>& onComplete);

    void Initialize(const Config& config) override;
    void Connect() override;
    void Async(const std::string& message, const Value& payload) override;

private:
    void OnFetchSets(const std::string& error, const Value& data);
    void OnSyncTokens(const std::string& error, const Value& data);
    void CheckConnected();
    /// The error text; empty if the draw succeeded.
    std::string TakePick(const std::string& box, const std::string& payment, const Value& data,
                         const GachaPickResult& result);

    std::unique_ptr<GachaAPI> api;
    std::vector<std::string> groups;
    /// By their groups.
    std::map<std::string, GachaSet> sets;
    TokenCounts tokens;
    /// True if the server has sent them in this session.
    bool hasSets = false;
    bool hasTokens = false;
};

}  // namespace QZ::Lumox
