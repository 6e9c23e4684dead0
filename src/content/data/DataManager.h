#pragma once

#include "content/data/Data.h"
#include "content/data/DataAPI.h"
#include "service/Manager.h"

#include <map>
#include <string>

namespace QZ::Lumox {

/// Keeps the users' documents on the server (see Data), and sends only what has changed.
class DataManager : public Manager {
    MANAGER(DataManager, Manager)
public:
    /// The client's copy of the user's document.
    Data& GetData(Id userId);

    /// Brings one value of the document up to date, or all without a key. Answers with the error, "" on success.
    void Load(Id userId, const std::string& key, const Action<std::string>& callback);
    /// Saves values and answers likewise. While nobody is signed in they only stay in memory, which is no error.
    void Save(Id userId, const Table& values, const Action<std::string>& callback);

private:
    DataAPI api;
    std::map<Id, Data> data;
};

}  // namespace QZ::Lumox
