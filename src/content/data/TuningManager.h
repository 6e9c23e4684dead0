#pragma once

#include "service/LumoxAPI.h"
#include "service/Manager.h"

#include <string>
#include <string_view>

namespace QZ::Lumox {

class TuningAPI : public LumoxAPI {
public:
    void Fetch(const Callback& callback) { Send(GetEndPoint().Get("/tuning"), callback); }
};

/// Values that the server tunes the game with. They are fetched at each login, and read by paths. Nothing reads them
/// yet.
class TuningManager : public SubSystem {
    MANAGER(TuningManager, SubSystem)
public:
    void Connect() override { Refresh(); }
    void Refresh();

    std::string GetString(std::string_view name, std::string_view otherwise) const;
    int32_t GetInt(std::string_view name, int32_t otherwise) const;
    bool GetBool(std::string_view name, bool otherwise) const;
    float GetFloat(std::string_view name, float otherwise) const;

    /// Sets those fields of a record or object that have a value below the path. Its class takes part in
    /// serialization; "maxSpeed" is "maxspeed" among the values.
    template <class T>
    void Apply(T& instance, const std::string& name) const {
        ApplyFields(T::StaticClass(), &instance, name);
    }

private:
    void OnRefresh(const std::string& error, const Value& list);
    void ApplyFields(const Class& type, void* instance, const std::string& name) const;
    void ApplyField(const FieldType& type, void* field, const std::string& path) const;

    TuningAPI api;
    Table data;
};

}  // namespace QZ::Lumox
