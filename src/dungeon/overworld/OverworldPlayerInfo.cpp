/*
 * Collects what the server reports about one other player in a single table, and passes changes on
 * to that player's figure. Each update is merged into the table first, then ShowOnProxy applies
 * just the attributes of that update. Without a figure, updates are only stored. CreateProxyObject
 * later replays the whole table, so a figure that appears late still gets everything known.
 */
#include "dungeon/overworld/OverworldPlayerInfo.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "content/assets/Assets.h"
#include "core/json/Dot.h"
#include "dungeon/overworld/PlayerProxyController.h"
#include "engine/frame/Clock.h"
#include "shell/util/development/DebugSystem.h"

#include <cmath>

namespace game {

using namespace QZ;
using namespace OverworldAttributes;

// The axis picks one letter: "position" with axis 0 gives "positionX".
static std::string KeyOf(std::string_view point, int axis) {
    return std::string(point) + "XYZ"[axis];
}

void OverworldAttributes::SetPoint(Table& attributes, std::string_view key, const Vec3& point) {
    for (int axis = 0; axis < 3; ++axis) attributes.Set(KeyOf(key, axis), double(point[axis]));
}

std::optional<Vec3> OverworldAttributes::GetPoint(const Table& attributes, std::string_view key) {
    Vec3 point(0);
    for (int axis = 0; axis < 3; ++axis) {
        // NAN stands for a missing number. The check also turns down numbers too large for a
        // float, such as 1e300, so a point is taken whole or not at all.
        point[axis] = Dot::Single(KeyOf(key, axis), attributes, NAN);
        if (!std::isfinite(point[axis])) return std::nullopt;
    }
    return point;
}

OverworldPlayerInfo::OverworldPlayerInfo(Lumox::Id id, const Table& attributes, bool isFriend)
    : _id(id), _isFriend(isFriend) {
    // There is no figure yet, so this only stores the attributes and sets the time.
    Update(attributes);
}

std::string OverworldPlayerInfo::Name() const {
    return Dot::String(KeyName, _data, "");
}

std::string OverworldPlayerInfo::PlayerName() const {
    return Dot::String(KeyPlayerName, _data, "");
}

eClass OverworldPlayerInfo::Class() const {
    return static_cast<eClass>(Dot::Integer(KeyClass, _data, static_cast<int32_t>(eClass::Barbarian)));
}

eGender OverworldPlayerInfo::Gender() const {
    // Only 0 is male; a missing key and every other number give female.
    return Dot::Integer(KeyGender, _data, 1) == 0 ? eGender::Male : eGender::Female;
}

PlayerProxyController* OverworldPlayerInfo::ProxyController() const {
    return _proxyObject ? _proxyObject->Get<PlayerProxyController>() : nullptr;
}

void OverworldPlayerInfo::Update(const Table& attributes) {
    // Keys that the update lacks keep their earlier values.
    for (const auto& [name, value] : attributes) _data.Set(name, value);
    UpdateTimestamp();
    ShowOnProxy(attributes);
}

void OverworldPlayerInfo::UpdateTimestamp() {
    _lastUpdateTimestamp = GetClock().time;
}

void OverworldPlayerInfo::CreateProxyObject() {
    const auto* figure = Assets::Load<SceneObject>("PlayerOverworldProxy");
    if (!figure) return DebugSystem::Log("Couldn't instantiate a new proxy player", "Overworld", 1);
    _proxyObject = &Clone(*figure);
    _proxyObject->SetPosition(GetPoint(_data, KeyPosition).value_or(Vec3(0)));
    ShowOnProxy(_data);
}

void OverworldPlayerInfo::DestroyProxyObject() {
    Destroy(_proxyObject.Get());
    _proxyObject = nullptr;
}

void OverworldPlayerInfo::ShowOnProxy(const Table& attributes) {
    PlayerProxyController* proxy = ProxyController();
    if (!proxy) return;
    // Looks at the merged table, since the three keys may arrive in different updates. Init has to
    // wait for all of them, and is skipped once the figure has its player info.
    const bool isComplete = _data.Contains(KeyName) && _data.Contains(KeyClass) && _data.Contains(KeyGender);
    if (isComplete && !proxy->PlayerInfo()) proxy->Init(*this);
    // Reads the update, not the merged table; otherwise a mere change of dye would put a walking
    // figure back at its last reported position.
    if (const auto position = GetPoint(attributes, KeyPosition)) _proxyObject->SetPosition(*position);
    const auto destination = GetPoint(attributes, KeyDestination);
    auto* targeting = _proxyObject->Get<CharacterTargetingComponent>();
    if (destination && targeting) targeting->SetMovementTarget(*destination);

    const auto show = [&](std::string_view key, const auto& method) {
        // A missing key leaves that part of the figure as it is, while a 0 that was sent is passed
        // on.
        if (attributes.Contains(key)) method(Dot::Integer(key, attributes, 0));
    };
    show(KeySkinDyeID, [&](int32_t id) { proxy->SetSkinDye(id); });
    show(KeyHairDyeID, [&](int32_t id) { proxy->SetHairDye(id); });
    show(KeyArmorDyeID, [&](int32_t id) { proxy->SetArmorDye(id); });
    show(KeyHairID, [&](int32_t id) { proxy->SetHair(id); });
    for (size_t slot = 0; slot < KeysOfEquipment.size(); ++slot) {
        show(KeysOfEquipment[slot], [&](int32_t id) { proxy->SetEquipment(id, static_cast<eEquipmentSlot>(slot)); });
    }
}

}  // namespace game
