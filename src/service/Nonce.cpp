#include "service/Nonce.h"

#include "core/bytes/Buffer.h"
#include "core/bytes/Hash.h"
#include "core/runtime/Time.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Random.h"
#include "engine/base/text/Text.h"
#include "service/login/Device.h"

namespace QZ::Lumox {

namespace {

/// Tells the runs on one device apart, and the nonces of one run.
struct Run {
    const int id = GetRandom().Range(1, 32767);
    uint16_t count = 0;
};
Global<Run> run;

}  // namespace

std::string Nonce::Generate() {
    Buffer nonce(12);
    nonce.WriteInt32BE(Time::Now());
    nonce.WriteInt32BE(Hash::StringHash(Device::UniqueIdentifier()));
    nonce.WriteUInt16BE(static_cast<uint16_t>(run->id));
    nonce.WriteUInt16BE(run->count++);
    return ToLower(nonce.ToHexString());
}

}  // namespace QZ::Lumox
