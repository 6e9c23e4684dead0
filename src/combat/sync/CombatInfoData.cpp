/*
 * Turns battle events into lines of coloured markup and appends them to combatLog. The Log methods
 * build the text from the small helpers above them and hand it to Add or AddAndEcho, which drop it
 * while the log is inactive. Fighters are looked up through a delegate that the caller supplies,
 * so the log holds no battle state except the last turn it announced.
 */
#include "combat/sync/CombatInfoData.h"

#include "combat/CombatLogic.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "gamedata/templates/heroes/BuffTemplateManager.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"

namespace game {

using namespace QZ;

namespace {

using Fighter = CombatCharacterSyncData;

// The last two of the eight hex digits are the opacity: "ffffff88" is a faint white and "ffffff00"
// is invisible.
std::string Tint(std::string_view rgba, const std::string& text) {
    return Format("<color=#{0}>{1}</color>", rgba, text);
}

std::string Unit(const Fighter& fighter) {
    return ToText(fighter.ActionId) + Tint("ffffffff", Format("(单位ID:{0} 角色ID:{1})", fighter.TplId, fighter.ID));
}

std::string Ids(const Fighter& fighter) {
    return Format("(队伍ID:{0} 单位ID:{1} 角色ID:{2})", fighter.TeamId, fighter.TplId, fighter.ID);
}

std::string Health(const Fighter& fighter) {
    // A width of 7 turns 850 into "850" and four invisible underscores, so the MaxHp column starts
    // at the same place for each fighter.
    const auto pad = [](int32_t number) { return CombatInfoData::GetLockLength(ToText(number), 7); };
    return " Hp" + pad(fighter.Hp) + " MaxHp" + pad(fighter.MaxHp);
}

std::string Skills(const Fighter& fighter) {
    const auto skill = [](std::string_view kind, const Fighter::SkillCDData& data) {
        return Format(" {0}技能ID:{1} CD:{2}", kind, data.ID, data.CD);
    };
    return skill("普通", fighter.CommondSkill) + skill("特殊", fighter.SpecialSkill) +
           skill("被动", fighter.PassiveSkill);
}

bool IsOwn(const Fighter& fighter) {
    return CombatLogic::Instance().IsPlayerOrChallengerSide(fighter.TeamId);
}

/// An unknown actor is named by its id alone.
std::string Parties(int32_t source, int32_t target, const CombatInfoData::GetCombatCharacter& getCombat) {
    const CombatCharacterPtr actor = getCombat(source);
    const CombatCharacterPtr victim = getCombat(target);
    // Without a known target the whole target phrase is left out, which suits skills that are sent
    // with none.
    return (actor ? Unit(*actor) : ToText(source)) + (victim ? "对目标 " + Unit(*victim) : "");
}

}  // namespace

CombatInfoData& CombatInfoData::GetInstance() {
    static Global<CombatInfoData> instance;
    return *instance;
}

void CombatInfoData::LogTurn(int32_t turn) {
    // Several messages can belong to one turn, and only the first gets a heading. The inactive
    // case must leave lastTurn alone, so that a log switched on in mid-battle still announces the
    // current turn.
    if (!isActive || turn == lastTurn) return;
    lastTurn = turn;
    const std::string rule(40, '-');
    AddAndEcho(" ");
    // Turns count from 0 but are shown from 1, so turn 0 reads 第1回合. Widening to 64 bits first
    // keeps the addition from overflowing at the largest int32_t.
    AddAndEcho(Tint("ff8000ff", Format("{0}第{1}回合{0}", rule, int64_t{turn} + 1)));
}

void CombatInfoData::LogTeamData(const CombatTeamSyncData& teamData) {
    if (!isActive) return;
    const std::string values =
        Format("TeamID:{0} ComboCD:{1} SPoint:{2}", teamData.TeamId, teamData.ComboCD, teamData.SPoint);
    Add(Tint("ff9933ff", "TeamData") + " " + Tint("ffffffff", values));
}

void CombatInfoData::LogInitCharacter(const Fighter& fighter) {
    if (!isActive) return;
    // The limit is tested here only, so the log may outgrow it until a new fighter is logged. With
    // the default, 9999 lines stay and 10000 are cleared.
    if (combatLog.size() > maxClearNum) combatLog.clear();
    const std::string skills = IsOwn(fighter) ? Tint("00ffffff", Skills(fighter)) : " ";
    AddAndEcho(Tint("00ff00ff", Format("初始{0} {1}{2}{3}", fighter.ActionId, Ids(fighter), Health(fighter), skills)));
}

void CombatInfoData::LogUpdateCharacter(const Fighter& fighter) {
    if (!isActive) return;
    const std::string ids = isShowOtherID ? " " + Tint("ffffff88", Ids(fighter)) : "";
    const std::string skills = IsOwn(fighter) ? Skills(fighter) : " ";
    AddAndEcho(Tint("ffffffff", Format("刷新{0}{1}{2}{3}", fighter.ActionId, ids, Health(fighter), skills)));
}

void CombatInfoData::LogBuffData(const Fighter& fighter) {
    if (!isActive) return;
    for (const Fighter::BuffData& buff : fighter.BuffDatas) {
        const auto buffTemplate = BuffTemplateManager::Instance().GetTemplate(buff.Id);
        const std::string name = buffTemplate ? buffTemplate->Name : "";
        // The stack count is the number of entries in LeftTurnArray, one for each stack: entries 2
        // and 3 show as 3 turns left and 2 stacks.
        const std::string turns = buff.MaxTurn == buff.kEndless ? "无限" : buff.GetMaxTurnStr();
        Add(Tint("ffff00ff", Format("{0}更新Buff数据 BuffID:{1} BuffName:{2} 剩余回合数:{3} 叠加数量:{4}",
                                    Unit(fighter), buff.Id, name, turns, buff.LeftTurnArray.size())));
    }
}

void CombatInfoData::LogSkill(int32_t source, int32_t target, int32_t skillID, const GetCombatCharacter& getCombat,
                              bool isCombo) {
    if (!isActive) return;
    const auto skill = SkillTemplateManager::Instance().GetTemplate(skillID);
    const std::string name = Tint("00ffffff", ToText(skillID) + (skill ? "(" + skill->Name + ")" : ""));
    const std::string combo = isCombo ? Tint("ff00ffff", " 【连击】") : "";
    AddAndEcho(Tint("ffff00ff", Parties(source, target, getCombat) + "使用技能" + name + combo));
}

void CombatInfoData::LogDamage(int32_t source, int32_t target, int32_t intDamgae, float damage, bool isCrit,
                               const GetCombatCharacter& getCombat, int32_t initAbsorbDamage) {
    if (!isActive) return;
    // The whole number comes first and the raw value follows faintly in brackets, so rounding
    // stays visible: 12.5 arrives here as 12 and 12.5.
    const std::string number = ToText(intDamgae) + Tint("ffffff88", "(" + ToText(damage) + ")");
    const std::string amount = isCrit ? Tint("ff0000ff", number + "暴击伤害") : Tint("ff00ffff", number) + "伤害";
    const std::string absorbed = initAbsorbDamage >= 1 ? Format("({0}伤害被吸收)", initAbsorbDamage) : "";
    AddAndEcho(Tint("ffff00ff", Parties(source, target, getCombat) + "造成" + amount + absorbed));
}

// No check of isActive is needed here, since Add makes it. Where other methods check first, they
// save the lookups and formatting.
void CombatInfoData::LogError(const std::string& msgStr, const std::string& msgDetail) {
    AddAndEcho(Tint("ff0000ff", "Error") + " " + Tint("ffffffff", "msg:" + msgStr + " detail:" + msgDetail));
}

void CombatInfoData::LogAction(int32_t actionID) {
    Add(Format("轮到{0}操作", actionID));
}

void CombatInfoData::LogResumeCombat(int64_t combatID) {
    Add(Tint("00ff00ff", "重连恢复进入战斗 combat_id =" + ToText(combatID)));
}

void CombatInfoData::LogJoinCombat(int64_t combatID) {
    Add(Tint("00ff00ff", "收到服务器加入战斗消息  combat_id =" + ToText(combatID)));
}

std::string CombatInfoData::GetLockLength(const std::string& str, size_t length) {
    // Taking the smaller of the two lengths keeps the unsigned subtraction from wrapping when the
    // text is longer than the width; such text is not cut.
    return str + Tint("ffffff00", std::string(length - std::min(length, str.size()), '_'));
}

void CombatInfoData::Add(std::string line) {
    if (isActive) combatLog.push_back(std::move(line));
}

void CombatInfoData::AddAndEcho(std::string line) {
    // The echo must come before the move, which gives the text away.
    if (isActive && isDebugLog) LogInfo(line);
    Add(std::move(line));
}

}  // namespace game
