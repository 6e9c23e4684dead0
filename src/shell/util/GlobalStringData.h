#pragma once

#include "core/Names.h"
#include "engine/assets/DataAsset.h"

#include <map>
#include <string>
#include <vector>

namespace game {

/// General texts of the dungeons, in data of the game.
class GlobalStringData : public DataAsset {
    DESCRIBE(GlobalStringData, DataAsset)
public:
    static const GlobalStringData& Instance();

    std::vector<std::string> loadingTips;
    /// By the number of the act.
    std::vector<std::string> actNames;
    /// What a character says when its bag is full: a text or its id.
    std::string inventoryFullText;
    /// Texts or their ids behind keys: "UI_Modal_SpiritsFull_AcceptButton||Go on". The first one of a key counts.
    std::vector<std::string> generalStringPairs;

    const std::map<std::string, std::string>& GeneralStringTable() const { return _generalStringTable; }
    /// The text of a key in the player's language, or "".
    std::string GetString(const std::string& key) const;
    /// Any of them; "" when there are none.
    std::string GetRandomLoadingTip() const;

protected:
    void OnLoaded(AssetFile& file) override;

private:
    std::map<std::string, std::string> _generalStringTable;
};

}  // namespace game
