#pragma once
#include "engine/data/names.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/book.h"
#include "engine/sound/sound.h"

class Subuser;

/// Badges are numbered cards, of which a child earns one after the other; each belongs to a category. These are their
/// rules, and the scene "BadgeBook": Mulli's album, with its cover, a title page, and a page for each category.
class TxBadgeBook : public Component {
public:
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

    // ---- the rules. Without a child, they are about the one that plays, or the demo child.
    static int GetMaxBadge(const Subuser* child = nullptr);                  // 0: it has none
    static BadgeCategory GetCategoryForDay(const Subuser* child = nullptr);  // of that badge
    static BadgeCategory GetCategoryForBadge(int badge);
    static BadgeCategory GetCategoryForPage(int page);  // counted from the title page
    static bool IsBadgeActive(int badge) { return GetMaxBadge() >= badge; }
    /// Gives the child its next badge, and tells which. Saves nothing.
    static int AddBadgeBasedOnUsualProgress(Subuser& child);
    /// How far it is to the next badge, from 0; at 1 it is due.
    static float GetBadgeProgress(Subuser& child);
    static std::string NameId(int badge);    // of the text that names it
    static std::string CardText(int badge);  // its name, as it stands on the card

    // ---- the scene's buttons
    void ScrollToPage(int page);
    void ReadCategory();
    void BackToMainMenu();
    void GoToGarden();

    int OpenPage() const { return book->Page(); }
    const std::shared_ptr<const Picture>& IconOf(BadgeCategory category) const { return badgeIcons[category]; }

    static constexpr float shortestSwipe = 50;  // pixels

private:
    void Created() override;
    void Started() override { Start(OpenAtNewestBadge()); }
    void EveryFrame() override;

    void FillPage(BadgeCategory category);
    void MakePlace(int badge, Object& side);
    Task OpenAtNewestBadge();
    void ShowHeader(int number);
    void FollowSwipe();
    void Swiped(bool toTheLeft);

    Ref<Book> book;
    Ref<Text> header;
    Ref<Sprite> categoryIconLeft;
    Ref<Sprite> bgFade;  // behind an enlarged card
    std::shared_ptr<const SoundClip> pageTurn, openSound, rubberDuckSound;
    float volume = 0.08f;  // of turning pages and of the duck

    std::vector<std::shared_ptr<const Picture>> badgeIcons;  // by category
    std::set<int> mayTurn;                                   // fingers that went down since the last leaf was turned
    int currentHeaderId = 0;                                 // 1 is the title, then come the categories

    SCENE_VALUES(TxBadgeBook, Component, book, header, categoryIconLeft, bgFade, pageTurn, openSound, rubberDuckSound,
                 volume, ScrollToPage, ReadCategory, BackToMainMenu, GoToGarden)
};
BOOST_DESCRIBE_ENUM(TxBadgeBook::BadgeCategory, None, ForestCreatures, PotionIngredients, MagicwandLore, SpellLore,
                    MagicalEquipment, EnchantedPlants, FireCreatures, MagicalCreatures, PotionLore, RideAndFly,
                    MagicalStones, CrystalballLore)
