#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <map>

namespace game {

/// The readers of the server's tables, in the order in which they are called. Readers of one entity are next to each
/// other.
enum class Reader {
    AllianceConfig,
    BuyResourceTemplateManager,
    ShopTemplateManager,

    GuideManager,
    DialogueTemplateManager,
    MessageTemplateManager,
    FuncTemplateManager,
    PreviewTemplateManager,
    FuncActivedTemplateManager,
    GuideNodeTemplateManager,

    EconemyTemplateManager,

    SkillTemplateManager,
    BuffTemplateManager,
    ImpactTemplateManager,

    TaskTemplateManager,
    GameConfigTemplateManager,
    SceneTemplateManager,

    WelfareTemplateManager,
    EventTemplateManager,
    InfiniteConfigInfo,

    VIPTemplateManager,
    CharacterTemplateManager,

    MinersTemplateManager,
    MinersTitleupManager,
};

/// Is called with an entity's tables whenever the server has delivered new ones, and copies what it needs. Declared
/// once, as a constant of the reader's source file:
///
///     static const TableReader reader(Reader::ShopTemplateManager, &ShopTemplateManager::InitFromDataCache);
///
/// A reader that has no Instance() of its own gives a function:
///
///     using Tables = VQ::DataCache::ConditionAlliance;
///     static const TableReader<Tables> reader(Reader::AllianceConfig, [](const Tables& tables) { … });
template <class Tables>
class TableReader {
public:
    using Read = engine::Delegate<void(const Tables&)>;

    TableReader(Reader reader, const Read& read) { All().emplace(reader, read); }
    /// A method of the class's Instance().
    template <class Manager>
    TableReader(Reader reader, void (Manager::*read)(const Tables&))
        : TableReader(reader, [read](const Tables& tables) { (Manager::Instance().*read)(tables); }) {}

    static std::map<Reader, Read>& All() {
        static auto* readers = new std::map<Reader, Read>;
        return *readers;
    }
};

/// The managers whose templates contain translated texts, in the order in which they reload them.
enum class TextReader {
    GuideNodeTemplateManager,
    MinersTitleupManager,
    TaskTemplateManager,
    MessageTemplateManager,
};

/// Is called when the player has switched the language. Declared like a TableReader.
class LanguageSwitch {
public:
    LanguageSwitch(TextReader reader, const engine::Delegate<void()>& run) { All().emplace(reader, run); }
    template <class Manager>
    LanguageSwitch(TextReader reader, void (Manager::*run)())
        : LanguageSwitch(reader, [run] { (Manager::Instance().*run)(); }) {}

    static std::map<TextReader, engine::Delegate<void()>>& All() {
        static auto* switches = new std::map<TextReader, engine::Delegate<void()>>;
        return *switches;
    }
};

}  // namespace game
