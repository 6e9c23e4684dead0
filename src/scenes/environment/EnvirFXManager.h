#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace game {

/// An effect of the level that the game switches by any of several names. It is on while one of them is open.
class EnvirFXCompenent : public Component {
    DESCRIBE(EnvirFXCompenent, Component)
public:
    Ref<SceneObject> FXObj;
    std::vector<std::string> TargetList;

    void Open(const std::string& name);
    void Close(const std::string& name);

    void OnCreated() override;
    void OnStarted() override;

private:
    std::set<std::string> openNames;
};

/// Finds the level's effects by name. A name without an effect is ignored.
class EnvirFXManager {
public:
    static EnvirFXManager& Instance();

    /// If a name is used twice, the last effect replaces the first.
    void AddFXCom(const std::string& name, EnvirFXCompenent& com) { mComDic[name] = &com; }
    void RemoveFxCom(const std::string& name, const EnvirFXCompenent& com);
    void PlayeFX(const std::string& name);
    void CloseFX(const std::string& name);

private:
    std::map<std::string, Ref<EnvirFXCompenent>> mComDic;
};

}  // namespace game
