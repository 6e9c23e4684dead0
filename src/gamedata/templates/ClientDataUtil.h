#pragma once

#include "core/runtime/Action.h"

#include <string>
#include <string_view>
#include <vector>

namespace QZ::Lumox {
class DataCacheManager;
}

/// Hands the server's tables to their readers (see TableReader). The data cache calls it whenever it has got some.
namespace game::ClientDataUtil {

/// Lets the cache keep the game's data, and deliver it at every login from now on.
void RegisterEntities(QZ::Lumox::DataCacheManager& cache);

/// The entities of the game's tables, in the order in which they are handed out at a login.
std::vector<std::string> GetEntityNames();

/// One entity's tables. When they are damaged they are refused with an error, the old ones stay, and the result is
/// false: a copy on the disk is worth nothing then. Entities that nobody knows are ignored.
bool OnFlatBuffersEntityUpdated(const std::string& name, std::string_view bytes);

/// Takes the name, the version and the bytes of an entity.
using Store = QZ::Action<const std::string&, const std::string&, std::string_view>;

/// What "/config/fetch" has sent: several entities. Each sound one goes to the data cache, which stores it and calls
/// OnFlatBuffersEntityUpdated.
void OnFlatBuffersUpdated(std::string_view container, const Store& processCache);

/// Lets all who keep texts fetch them in the player's new language.
void OnSwitchLanguage();

}  // namespace game::ClientDataUtil
