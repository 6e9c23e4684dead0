/*
 * Turns a row of the dialogue table into a step and puts it at its place in the dialogue. Steps
 * must already have its full length, because AddStep fills places but never adds any.
 */
#include "gamedata/templates/world/DialogueData.h"

#include "core/runtime/Debug.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "gamedata/schema/Guide.h"

namespace game {

/// Reads "x,y,z,x,y,z,size,orthographic", of which any end may be missing.
static LobbyCameraData ParseLobbyCamera(const flatbuffers::String* text) {
    // No text gives the defaults, with an orthographic camera. A text that merely ends early gives
    // 0 for what is missing, and so a camera with perspective.
    if (!text) return {};
    const auto parts = Split(text->str(), ',');
    const auto number = [&](size_t index) {
        // A part that isn't a number also becomes 0, and the parts behind it keep their places.
        return index < parts.size() ? ParseFloat(parts[index]).value_or(0.f) : 0.f;
    };
    return {
        .Position = {number(0), number(1), number(2)},
        .Rotation = {number(3), number(4), number(5)},
        .Size = number(6),
        .Orthographic = number(7) != 0,
    };
}

void DialogueData::AddStep(const VQ::DataCache::DialogueInfo& row) {
    // With three steps, 1 to 3 are accepted. The first check has to catch 0, which would pass the
    // second and lead to index -1.
    if (row.StepId() < 1 || static_cast<size_t>(row.StepId()) > Steps.size())
        return QZ::Debug::LogError("Dialogue stepsnum is Illigal  id={0}", DialogueId);
    // A later row with the same number replaces the step.
    Steps[row.StepId() - 1] = {
        .DialogueId = row.DialogueId(),
        .StepId = row.StepId(),
        .Icon = GetString(row.Icon()),
        .SpeakName = GetString(row.Name()),
        .Layout = row.Layout(),
        .Context = GetString(row.Context()),
        .Shade = row.Shade(),
        // Players read at their own pace, whatever the table says.
        .StayTime = 600,
        .StepNum = row.StepNum(),
        .FontSize = row.FontSize(),
        .LobbyCamera = ParseLobbyCamera(row.LobbyCamera()),
    };
}

}  // namespace game
