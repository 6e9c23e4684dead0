#pragma once

#include "core/Names.h"
#include "engine/base/Files.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

#include <filesystem>
#include <string>
#include <vector>

namespace game {

class DialogueDataFrame;

/// A developer's tool on the camera of a dialogue: it records where the camera stands for each layout and hero.
class ModlePositionComponent : public Component {
    DESCRIBE(ModlePositionComponent, Component)
public:
    std::string fileName = "Modles";
    /// "layout-hero" of the active frame.
    std::string key;

    static std::filesystem::path folderName();
    /// The form of the readable copy, which keeps its last comma.
    static std::string HashtableToJson(const Table& table);

    void SavePosition();
    /// The last whole record of the file; none if there is no such record.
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
