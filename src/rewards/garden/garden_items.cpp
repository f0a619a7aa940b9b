/*
 * Reads the price table and turns each row into a hidden template that can be copied into the
 * garden. Names are compared by kind and number, so that differently spelled ids still find their
 * row. Without the table there are no rows, and so no templates.
 */
#include "rewards/garden/garden_items.h"
#include "engine/assets/assets.h"
#include "engine/data/numbers.h"
#include "engine/data/table.h"
#include "engine/data/text.h"
#include "rewards/garden/coin_game_item.h"

COMPONENT(GardenItems)

std::vector<GardenItems::Row> GardenItems::All() {
    auto table = Assets::Find<TextAsset>("tx/garden/items");
    return table ? ReadRows<Row>(table->text, {{"id", &Row::id}, {"cost", &Row::cost}}) : std::vector<Row>();
}

// "wall_025_brick" gives "wall"; a name without any of these characters stays whole.
static std::string_view KindOf(std::string_view name) { return name.substr(0, name.find_first_of(" _0123456789")); }

static std::optional<int> NumberOf(std::string_view name) {
    constexpr const char* digits = "0123456789";
    // Without a digit the search gives npos, and the minimum then empties the name instead of
    // cutting past its end.
    name.remove_prefix(std::min(name.find_first_of(digits), name.size()));
    return ReadInt(name.substr(0, name.find_first_not_of(digits)));
}

bool GardenItems::AreSame(std::string_view name, std::string_view other) {
    auto number = NumberOf(name);
    // Two names without a number would otherwise have equal, empty numbers and could match.
    return number && number == NumberOf(other) && EqualIgnoringCase(KindOf(name), KindOf(other));
}

void GardenItems::Created() {
    object().Hide();
    for (const Row& row : All()) {
        Object& made = MakeObject(row.id, &object());
        made.Add<Character>().Show("tx/garden/" + Replace(LowerCase(row.id), " ", "_"));
        auto& item = made.Add<CoinGameItem>();
        item.itemName = row.id;
        // Unlike AreSame, this minds upper and lower case, and whatever is neither wall nor roof
        // becomes a plant.
        item.itemType = row.id.starts_with("wall")   ? CoinGameItem::Wall
                        : row.id.starts_with("roof") ? CoinGameItem::Roof
                                                     : CoinGameItem::Plant;
        item.cost = row.cost;
    }
}
