#pragma once

class Subuser;

/// The rules of badges: numbered cards, of which a child earns one after the other. Each belongs to a category.
struct TxBadgeBook {
    enum BadgeCategory {
        None,
        ForestCreatures,
        PotionIngredients,
        MagicwandLore,
        SpellLore,
        MagicalEquipment,
        EnchantedPlants,
        FireCreatures,
        MagicalCreatures,
        PotionLore,
        RideAndFly,
        MagicalStones,
        CrystalballLore
    };

    // Without a child, of the one that plays, or of the demo child.
    static int GetMaxBadge(const Subuser* child = nullptr);                  // 0: it has none
    static BadgeCategory GetCategoryForDay(const Subuser* child = nullptr);  // of that badge
    static BadgeCategory GetCategoryForBadge(int badge);

    /// How far it is to the next badge, 0 to 1.
    static float GetBadgeProgress(Subuser& child);
};
