/*
 * Switches a level's effects on and off by name. Each component registers under the names in its
 * TargetList when it starts, and the manager passes a name on to the component that holds it,
 * which remembers its open names.
 */
#include "scenes/environment/EnvirFXManager.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(EnvirFXCompenent, FXObj, TargetList)

void EnvirFXCompenent::OnCreated() {
    FXObj->SetActive(false);
}

void EnvirFXCompenent::OnStarted() {
    for (const std::string& name : TargetList) EnvirFXManager::Instance().AddFXCom(name, *this);
}

void EnvirFXCompenent::Open(const std::string& name) {
    if (std::ranges::count(TargetList, name) > 0) openNames.insert(name);
    FXObj->SetActive(true);
}

void EnvirFXCompenent::Close(const std::string& name) {
    openNames.erase(name);
    // With "a" and "b" open, closing "a" leaves the effect on until "b" is closed too.
    if (openNames.empty() && FXObj) FXObj->SetActive(false);
}

EnvirFXManager& EnvirFXManager::Instance() {
    static Global<EnvirFXManager> manager;
    return *manager;
}

void EnvirFXManager::RemoveFxCom(const std::string& name, const EnvirFXCompenent& com) {
    // An effect that was replaced under this name must not remove its successor.
    if (mComDic[name].Get() == &com) mComDic.erase(name);
}

void EnvirFXManager::PlayeFX(const std::string& name) {
    if (const Ref<EnvirFXCompenent> effect = mComDic[name]) effect->Open(name);
}

void EnvirFXManager::CloseFX(const std::string& name) {
    if (const Ref<EnvirFXCompenent> effect = mComDic[name]) effect->Close(name);
}

}  // namespace game
