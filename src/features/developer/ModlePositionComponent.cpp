/*
 * Records where a dialogue's camera stands, under a key made from the layout and icon of the frame
 * that is showing. OnStarted collects the frames once, OnFrame keeps the key in step with the
 * active one, and SavePosition merges the camera's current placement into the table that ReadFile
 * returns. The merged table is then written twice, as a sized record that ReadFile can load again
 * and as a text copy. SavePosition uses whatever key OnFrame set last, which is empty until the
 * first frame has run.
 */
#include "features/developer/ModlePositionComponent.h"

#include "content/JSON.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/system/Files.h"
#include "engine/base/text/Format.h"
#include "engine/device/Folders.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/cameras/Camera.h"
#include "features/story/DialogueDataFrame.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ModlePositionComponent, fileName, SavePosition)

/// Each record starts with its size.
constexpr size_t kSizeBytes = 4;

std::filesystem::path ModlePositionComponent::folderName() {
    return GetFolders().persistent / "AllDialogueModle";
}

void ModlePositionComponent::OnStarted() {
    const SceneObject* parent = GetSceneObject().GetParent();
    const SceneObject* screen = parent ? parent->GetParent() : nullptr;
    // Without a grandparent the list stays empty, and OnFrame then switches the component off.
    if (!screen) return;
    for (auto* frame : screen->GetAllBelow<DialogueDataFrame>(Search::All)) Datas.push_back(frame);
}

void ModlePositionComponent::OnFrame() {
    if (Datas.empty()) return SetEnabled(false);
    // The second frame stands in whenever the first is inactive. With a single frame there is no
    // choice, so its state isn't checked.
    const bool takesFirst = Datas.size() == 1 || Datas[0]->GetSceneObject().IsActiveInTree();
    const DialogueDataFrame& frame = *Datas[takesFirst ? 0 : 1];
    key = Format("{0}-{1}", frame._layout, frame._3dIcon);
}

std::string ModlePositionComponent::DescribePlacement() const {
    const Vec3 position = GetSceneObject().GetLocalPosition();
    const Vec3 angles = GetSceneObject().GetLocalAngles();
    const Camera* camera = GetSceneObject().Get<Camera>();
    // The order is position, angles, orthographic size, then 1 for an orthographic camera and 0
    // otherwise. Without a camera the last two are both 0.
    return Format("{0},{1},{2},{3},{4},{5},{6},{7}", position.x, position.y, position.z, angles.x, angles.y, angles.z,
                  camera ? camera->orthographicSize : 0, camera && camera->isOrthographic ? 1 : 0);
}

void ModlePositionComponent::SavePosition() {
    const Value stored = ReadFile();
    // Starting from the stored entries keeps the placements of other keys. If nothing could be
    // read, the table starts empty.
    Table placements = stored.As<Table>() ? *stored.As<Table>() : Table();
    placements.Set(key, DescribePlacement());
    if (WriteFile(placements) && WriteStringFile(placements)) ShowTip("ID_CHEAT_POSITION_SAVED");
    else
        Debug::LogError("SavePosition: {0} can't be written, the placement {1} isn't saved", folderName().string(),
                        key);
}

Value ModlePositionComponent::ReadFile() const {
    const std::string bytes = engine::ReadFile(folderName() / fileName).value_or("");
    Value last;
    for (std::string_view rest = bytes; rest.size() >= kSizeBytes;) {
        size_t size = 0;
        // The size is stored with its lowest byte first: 44, 1, 0, 0 gives 44 + 256 = 300. The
        // cast to uint8_t keeps bytes above 127 from turning negative.
        for (size_t i = 0; i < kSizeBytes; ++i) size |= size_t(uint8_t(rest[i])) << (8 * i);
        rest.remove_prefix(kSizeBytes);
        // A record that is cut off ends the search, and the last complete one is returned.
        if (size > rest.size()) break;
        const Value record = JSON::Parse(rest.substr(0, size));
        if (record.IsNone()) break;
        last = record;
        rest.remove_prefix(size);
    }
    Debug::Log("ReadFile:{0}----done!", (folderName() / fileName).string());
    return last;
}

bool ModlePositionComponent::WriteFile(const Table& table) const {
    const std::string text = JSON::Stringify(table).value_or("{}");
    std::string record;
    for (size_t i = 0; i < kSizeBytes; ++i) record += static_cast<char>(text.size() >> (8 * i));
    Debug::Log("WriteFile {0}--------over", key);
    return engine::WriteFile(folderName() / fileName, record + text);
}

bool ModlePositionComponent::WriteStringFile(const Table& table) const {
    Debug::Log("WriteStringFile {0}--------over", key);
    return engine::WriteFile(folderName() / ("String" + fileName), HashtableToJson(table) + "\n");
}

std::string ModlePositionComponent::HashtableToJson(const Table& table) {
    std::string text = "{";
    for (const auto& [name, value] : table) {
        const auto* inner = value.As<Table>();
        text += "\"" + name + "\":";
        // Tables are nested by recursion. Other values are put in quotes, numbers too, so 5
        // becomes "5".
        text += inner ? HashtableToJson(*inner) + "," : "\"" + value.ToText() + "\",\n\n";
    }
    return text + "}";
}

}  // namespace game
