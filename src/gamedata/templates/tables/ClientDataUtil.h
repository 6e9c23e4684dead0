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

/// Gives an entity's tables to their readers. If the buffer is damaged, logs an error, keeps the old tables and returns
/// false, so that the cache drops its copy. Ignores unknown entities.
bool OnFlatBuffersEntityUpdated(const std::string& name, std::string_view bytes);

/// Takes the name, the version and the bytes of an entity.
using Store = QZ::Action<const std::string&, const std::string&, std::string_view>;

/// Splits the reply to "/config/fetch" into its entities and passes each to the data cache, which calls
/// OnFlatBuffersEntityUpdated and stores what that accepts.
void OnFlatBuffersUpdated(std::string_view container, const Store& processCache);

/// Reloads the texts of all templates after the player has switched the language.
void OnSwitchLanguage();

}  // namespace game::ClientDataUtil
