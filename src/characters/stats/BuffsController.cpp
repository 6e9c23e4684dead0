/*
 * Keeps a list of running buffs, ages them by the frame time and drops those whose time is up.
 * Removal by type, in bulk or by expiry goes through Remove, which stops the buff and raises the
 * event. Loops that run callbacks walk a copy of the list, so the callbacks can change it
 * meanwhile.
 */
#include "characters/stats/BuffsController.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"

namespace game {

DESCRIBE_MEMBERS(BuffsController)

bool BuffsController::HasBuff(StatModifierTypes type) const {
    return std::ranges::any_of(buffs, [type](const auto& buff) { return buff->BuffType == type; });
}

void BuffsController::AddBuff(std::shared_ptr<Buff> buff) {
    if (!buff) return QZ::Debug::Log("Trying to add a NULL buff!");
    // Must come before the push, or the new buff would be removed along with the others of its
    // type.
    if (!buff->IsStackable) RemoveBuffs(buff->BuffType);
    buffs.push_back(buff);
    BuffAdded(*this, *buff);
    buff->Start();
}

void BuffsController::Remove(const std::shared_ptr<Buff>& buff) {
    // It stays on the list until all have heard of its end, and one of them may remove it again.
    if (buff->HasStopped() || std::ranges::count(buffs, buff) == 0) return;
    buff->Stop();
    BuffRemoved(*this, *buff);
    std::erase(buffs, buff);
}

void BuffsController::RemoveBuffs(StatModifierTypes type) {
    for (const auto& buff : NewestFirst()) {
        if (buff->BuffType == type) Remove(buff);
    }
}

void BuffsController::RemoveAllBuffs() {
    // Buffs that a callback adds meanwhile aren't in the copy and stay.
    for (const auto& buff : std::vector(buffs)) Remove(buff);
}

void BuffsController::Reset() {
    RemoveAllBuffs();
    isPaused = false;
}

std::string BuffsController::ToString() const {
    std::string text = ">>>> Buffs <<<< \n";
    for (const auto& buff : buffs) text += buff->ToString() + "\n";
    return text;
}

void BuffsController::OnFrame() {
    if (isPaused) return;
    for (const auto& buff : NewestFirst()) {
        // The callback of a newer one may have removed it.
        if (std::ranges::count(buffs, buff) == 0) continue;
        buff->Update(GetClock().delta);
        // Tested after the Update, so even a buff with a duration of 0 is updated once before it
        // expires.
        if (buff->TimeElapsed() >= buff->Duration) Remove(buff);
    }
}

}  // namespace game
