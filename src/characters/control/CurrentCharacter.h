#pragma once

#include "characters/data/CharacterModel.h"
#include "engine/base/Global.h"

namespace game {

/// The saved record of a dungeon hero, as far as a character reads and writes it. It must be Tracked.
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

/// The record of the hero that is played, which the dungeon's character manager sets. Outside of dungeons there is
/// none.
inline Ref<ICharacterRecord>& CurrentCharacterRecord() {
    static Global<Ref<ICharacterRecord>> record;
    return *record;
}

}  // namespace game
