#pragma once

#include "characters/data/CharacterModel.h"
#include "engine/base/Global.h"

namespace game {

/// The part of a dungeon hero's saved record that the character's components use. It must be Tracked.
class ICharacterRecord {
public:
    virtual eClass GetCharacterClass() const = 0;
    virtual eGender GetGender() const = 0;
    virtual int32_t GetLevel() const = 0;
    virtual int32_t GetXP() const = 0;
    virtual int32_t GetKillCount() const = 0;
    virtual void SetKillCount(int32_t count) = 0;

protected:
    ~ICharacterRecord() = default;
};

/// The record of the hero that is being played, set by the dungeon's character manager. Null outside of dungeons.
inline Ref<ICharacterRecord>& CurrentCharacterRecord() {
    static Global<Ref<ICharacterRecord>> record;
    return *record;
}

}  // namespace game
