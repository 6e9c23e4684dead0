#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/base/system/Files.h"
#include "engine/scene/Component.h"

#include <filesystem>
#include <string>
#include <vector>

namespace game {

class DialogueDataFrame;

/// For developers: saves the position of a dialogue's camera for each layout and hero. Must be on the camera.
class ModlePositionComponent : public Component {
    DESCRIBE(ModlePositionComponent, Component)
public:
    std::string fileName = "Modles";
    /// The layout and the hero of the active frame, as "layout-hero".
    std::string key;

    static std::filesystem::path folderName();
    /// For the readable copy of the file. Unlike valid JSON, there is a comma after the last entry.
    static std::string HashtableToJson(const Table& table);

    void SavePosition();
    /// The last complete record in the file; null if there is none.
    Value ReadFile() const;
    bool WriteFile(const Table& table) const;
    bool WriteStringFile(const Table& table) const;

    void OnStarted() override;
    void OnFrame() override;

private:
    std::string DescribePlacement() const;

    std::vector<Ref<DialogueDataFrame>> Datas;
};

}  // namespace game
