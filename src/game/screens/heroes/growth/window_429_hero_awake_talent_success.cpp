/*
 * Lists the attributes raised by a newly learned talent, each with its old and new value. The old
 * values arrive in the parameters, taken before the change, while the new ones are computed from
 * the hero's present state. Both maps are keyed by attribute type, which is how UpdateUI pairs
 * them line by line.
 */
#include "screens/heroes/growth/hero_success.h"
#include "screens/heroes/growth/hero_talent.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_text.h"

namespace game {
namespace {

/// Shows each attribute that a new talent raises, before and after.
class WindowHeroAwakeTalentSuccess final : public HeroSuccessWindow<HeroAwakeTalentSuccessParams> {
 public:
  WindowHeroAwakeTalentSuccess() : HeroSuccessWindow("awaken_talent_activation_success_eff_hero.ani", "Animation") {
    CloseAtAnyTouch();
    Text("name_label", tr("loc_hero_waken_activate_succ"));
    Text("attribute", tr("loc_stage_up_attribute"));
  }

 private:
  void UpdateUI() override {
    const Hero* hero = GetHeroDataByHeroId(params.heroId);
    const ct_hero_awake* talent = hero ? GetHeroAwakeCfg(hero->modelId, params.awakeType, params.awakeLevel) : nullptr;
    if (!talent) return;
    const std::vector<TalentAttribute> attributes = GetTalentAttributes(*talent);
    // The skin follows the number of attributes: three of them choose attribute3, and the lines
    // below are filled from 1 to 3.
    Skin("", fmt::format("attribute{}", attributes.size()));
    Skin("icon_anim", GetHeroAwakeTalentIconSkin({params.awakeType, params.awakeLevel, /*isLearned=*/true}));

    const std::map<int64_t, double> now = GetTalentAttributeValues(ToHeroState(*hero), *talent);
    int64_t line = 0;
    for (const TalentAttribute& raised : attributes) {
      const auto write = [&](const std::map<int64_t, double>& values) {
        // An attribute absent from a map is written as 0 with its unit, so a first gain still has
        // a value to start from.
        const double* value = FindOrNull(values, raised.attrType);
        return fmt::format("{}{}", TextOf(value ? *value : 0.0), raised.Unit());
      };
      ++line;
      At("attribute_label", line).Text("", fmt::format("{}: {}", tr(raised.attrDesc), write(params.awakeAddAttrMap)));
      At("attribute_number_label", line).Text("", GetRaisedText(write(now)));
    }
  }
};

}  // namespace
REGISTER_WINDOW(HeroAwakeTalentSuccess, WindowHeroAwakeTalentSuccess);

}  // namespace game
