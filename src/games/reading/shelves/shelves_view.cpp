/*
 * Shows and moves the books, the two shelves and the storm-torn room behind them. The ui copies a
 * book from a hidden prefab; a shelf's MoveItem() then carries it to the board at `nextShelf`, and
 * after a right move that board becomes its parent, so that the two go down together. How far the
 * boards have gone down follows from `nextShelf` and the screen's shape alone, so the index has to
 * be raised before BoardsAt() is asked for the new height. Ui and shelves both fit themselves anew
 * when the screen changes.
 */
#include "games/reading/shelves/shelves_view.h"
#include "app/utility.h"
#include "engine/data/text.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/hud/beckons.h"
#include <algorithm>

COMPONENT(m4g01g02_shelfitem)
COMPONENT(m4g01g02_shelfcontroller)
COMPONENT(m4g01g02_ui)

// ---- a book

namespace {

/// What each game is about. Of those that a word has, the first one counts.
struct Letters {
    M4G01G02Mode mode;
    const char *letters, *colour;
};
// The order counts, as the search takes the first row that fits: "Riese" has both "ie" and "i",
// and with "i" in front it would get the colour of the short vowel. Capitals have rows of their
// own because find() tells them apart.
constexpr Letters importantLetters[] = {
    {M4G01G02Mode::M4G01, "ie", "#DB762D"},  {M4G01G02Mode::M4G01, "i", "#12A862"},
    {M4G01G02Mode::M4G02, "sch", "#458292"}, {M4G01G02Mode::M4G02, "Sch", "#458292"},
    {M4G01G02Mode::M4G02, "sp", "#458292"},  {M4G01G02Mode::M4G02, "Sp", "#458292"},
    {M4G01G02Mode::M4G02, "st", "#458292"},  {M4G01G02Mode::M4G02, "St", "#458292"},
};

const Letters* ImportantIn(const std::string& word, M4G01G02Mode mode) {
    for (const Letters& each : importantLetters)
        if (each.mode == mode && word.find(each.letters) != word.npos) return &each;
    return nullptr;
}

}  // namespace

void m4g01g02_shelfitem::Created() {
    // Static, since each book is a new copy and has to know what the one before it looked like.
    // The -1 equals no index, so the first draw is free.
    static int lastRandomBackgroundImageSet = -1;
    lastRandomBackgroundImageSet =
        DrawAgainWhile([](int image) { return image == lastRandomBackgroundImageSet; },
                       [this] { return Random().Index(int(randomBackgroundImages.size())); });
    randomBackgroundImage->Show(randomBackgroundImages.at(lastRandomBackgroundImageSet));
}

void m4g01g02_shelfitem::ShowText(bool show, bool highlightImportantLetters) {
    std::string text = show ? itemText : "?";
    // The letters are sought in the word itself, even while the cover shows "?". In mode M4G01
    // "Riese" becomes "R<color=#DB762D>ie</color>se"; a word without a matching row stays plain.
    if (const Letters* part = ImportantIn(itemText, mode); show && highlightImportantLetters && part)
        text = Replace(text, part->letters, fmt::format("<color={}>{}</color>", part->colour, part->letters));
    textShownOnItem->Words(text);
}

void m4g01g02_shelfitem::AlignTextToWordPart() {
    const Letters* part = ImportantIn(itemText, mode);
    if (!part) return Log("AlignTextToWordPart() wordPart not found");
    // For "Riese" the letters "ie" begin at 1 and have length 2, so `first` is 1 and `last` is 2.
    int first = Length(itemText.substr(0, itemText.find(part->letters))), last = first + Length(part->letters) - 1;
    float middle = (textShownOnItem->CharacterBox(first).left + textShownOnItem->CharacterBox(last).Right()) / 2;
    // Half of the width that the word leaves free on its label. With 300 for the label and 200 for
    // the word it is 50, so letters centred at -70 move by 50 only. A word wider than its label
    // gives 0 and stays put; a negative value would also turn the bounds of clamp() round, which
    // it doesn't allow.
    float room = std::max(0.0f, (textShownOnItem->Need<Rectangle>().Size().x - textShownOnItem->Natural().x) / 2);
    Tween(LocalMoveBy(textShownOnItem->object(), {std::clamp(-middle, -room, room), 0}), {.time = 1});
}

void m4g01g02_shelfitem::ShowHideSparkles(bool show, bool onlyDust) {
    if (show) sparkles->Show(onlyDust ? dust : sparkle);
    sparkles->emits = show;
}

void m4g01g02_shelfitem::SetGlow(bool glow) { Tween(FadeTo(*glowAnimation, glow), {.time = 1}); }

// ---- a shelf

constexpr float boardHeight = 260;
constexpr int oldBoards = 6;  // with old books; a wide screen shows only the upper four

static float Ratio() { return Camera::Main()->View().width / Camera::Main()->View().height; }
static bool IsWide() { return Ratio() >= 1.5f; }

void m4g01g02_shelfcontroller::Started() {
    Screen::Changed.Add(this, &m4g01g02_shelfcontroller::FitScreen);
    ResetShelfContent();
}

void m4g01g02_shelfcontroller::FitScreen() {
    // A slide or descent under way still aims at a place worked out for the old screen, so both
    // are stopped and the final places set at once.
    Tweens::Stop(object());
    Tweens::Stop(shelfBackground->object());
    object().Place({SideAt(isShown), 0});
    shelfBackground->Anchored({0, BoardsAt()});
}

void m4g01g02_shelfcontroller::ResetShelfContent() {
    for (auto& board : allShelfes) Destroy(board.Get());
    allShelfes.clear();
    // Has to come before BoardsAt(), which reads it.
    nextShelf = oldBoards;
    Tweens::Stop(shelfBackground->object());
    shelfBackground->Anchored({0, BoardsAt()});
    // Twelve boards: six with old books, the lit one that takes the next book, and five above it.
    // MoveItem() adds one for each book that stays, so those five never run out.
    for (int i = 0; i < 12; i++) SpawnNewUnoccupiedShelf();
    for (size_t i = 0; i < nextShelf; i++) {
        Object& books = *allShelfes[i]->Child("old books");
        // The shelf anchored at the left edge starts one picture further on, so with more than one
        // picture the two shelves differ at the same height.
        books.Need<Sprite>().Show(oldBooks[(i + (Need<Rectangle>().AnchorLow().x == 0)) % oldBooks.size()]);
        books.Show();
    }
    allShelfes[nextShelf]->Child("light")->Show();
}

void m4g01g02_shelfcontroller::SpawnNewUnoccupiedShelf() {
    Object& board = Copy(*shelfBoardPrefab, &shelfBackground->object());
    // The size is read before the new board is added: the first one is placed at 130, the second
    // at 390.
    board.Place({0, boardHeight * (allShelfes.size() + 0.5f)});
    board.Show();
    allShelfes.push_back(&board);
}

/// Every book that has come lets the boards go down by one.
float m4g01g02_shelfcontroller::BoardsAt() const {
    // On a narrow screen the boards start at 0 and the first book takes them to -260; on a wide
    // one they start two lower, at -520, and go to -780.
    int gone = int(nextShelf) - oldBoards + (IsWide() ? 2 : 0);
    return -boardHeight * gone;
}

float m4g01g02_shelfcontroller::SideAt(bool shown) const {
    auto& own = Need<Rectangle>();
    // A left shelf 600 wide hides at -601, just past the edge, and shows at 0, or at 250 on a very
    // wide screen. The right one has the opposite signs.
    float outwards = own.AnchorLow().x == 0 ? -1 : 1, margin = Ratio() > 1.8f ? 250 : 0;
    return outwards * (shown ? -margin : own.Size().x + 1);
}

void m4g01g02_shelfcontroller::ShowHide(bool show, bool instant) {
    // Kept for FitScreen(), which puts the shelf back on the side where it belongs.
    isShown = show;
    Tween(AnchoredMoveTo(object(), {SideAt(show), 0}), {.time = instant ? 0.f : 1.f, .ease = Ease::BounceOut});
}

void m4g01g02_shelfcontroller::ShowHideLabelGlow(bool show) { Tween(FadeTo(*glow, show), {.time = 1}); }
void m4g01g02_shelfcontroller::Beckon(bool on) { label->Need<Beckons>().SwitchOn(on); }

Task m4g01g02_shelfcontroller::MoveItem(Ref<m4g01g02_shelfitem> item, bool falseMove) {
    co_await Seconds(1);
    // The board is held by a reference of its own, because further down `nextShelf` moves on and a
    // new board may make the vector reallocate.
    Ref<Object> book = &item->object(), board = allShelfes[nextShelf];
    item->SetGlow(false);
    if (falseMove) item->ShowHideSparkles(true, true);
    TxUtility::PlayClipSafe(falseMove ? sfxMoveItemWrong : sfxMoveItem);
    constexpr float below = 40;
    // Height first, sideways later. Scale 1 also tells the ui's FitScreen() that this book is no
    // longer close, so it keeps its size.
    Tween({MoveYTo(*book, board->Position().y - below), ScaleTo(*book, 1)}, {.time = 0.5f, .ease = Ease::ExpoIn});
    co_await Seconds(0.66f);
    Tween(MoveXTo(*book, board->Position().x), {.time = 0.5f, .ease = Ease::ExpoOut});
    co_await Seconds(1);
    // A false move skips all this: the index, the light and the book's parent stay as they were,
    // and the boards don't go down.
    if (!falseMove) {
        item->ShowHideSparkles(true);
        board->Child("light")->Hide();
        allShelfes[++nextShelf]->Child("light")->Show();
        SpawnNewUnoccupiedShelf();
        // From here on the book goes wherever the board goes; otherwise it would hang in the air
        // during the descent.
        book->Parent(board.Get());
        TxUtility::PlayClipSafe(sfxMoveItemWobble);
        co_await Seconds(0.33f);
        Tween(LocalMoveYTo(*book, 0), {.time = 0.33f, .ease = Ease::ElasticOut});
        co_await Seconds(0.5f);
    }
    item->ShowHideSparkles(false);
    if (!falseMove) co_await ScrollDownByOneShelf();
}

Task m4g01g02_shelfcontroller::ScrollDownByOneShelf() {
    TxUtility::PlayClipSafe(sfxScrollDownSound);
    Tween(AnchoredMoveYTo(shelfBackground->object(), BoardsAt()), {.time = 1, .ease = Ease::BounceOut});
    co_await Seconds(1.2f);
}

// ---- the library

void m4g01g02_ui::Started() {
    Screen::Changed.Add(this, &m4g01g02_ui::FitScreen);
    ShowHideStorm(true);
    ResetUi();
    for (auto& each : particlesRewardRepair) {
        each->Stop();
        each->Clear();
    }
}

void m4g01g02_ui::ResetUi() {
    if (currentItem) Destroy(&currentItem->object());
    currentItem = nullptr;
    ShowHideLabels(false);
    // Instant, so a reset makes no sliding sound.
    ShowHideShelfes(false, true);
    ResetShelfsToEmtpy();
}

void m4g01g02_ui::ShowHideShelfes(bool show, bool instant) {
    if (!instant) TxUtility::PlayClipSafe(sfxShowHideShelfes);
    shelfesHidden = !show;
    for (auto& shelf : {shelfLeft, shelfRight}) shelf->ShowHide(show, instant);
}

void m4g01g02_ui::ShowHideLabels(bool show) {
    for (auto& shelf : {shelfLeft, shelfRight}) shelf->ShowHideLabel(show);
}

void m4g01g02_ui::ResetShelfsToEmtpy() {
    for (auto& shelf : {shelfLeft, shelfRight}) shelf->ResetShelfContent();
}

void m4g01g02_ui::SpawnNewShelfItem(const std::string& word) {
    Object& book = Copy(shelfItemPrefab->object(), spawnLocation.Get());
    // The book before it isn't destroyed here: once sorted, it goes on standing on its board.
    currentItem = &book.Need<m4g01g02_shelfitem>();
    currentItem->itemText = word;
    currentItem->ShowText(false);
    book.Show();
    Tween(ScaleTo(book, CloseBookScale()).From(0.7f), {.time = 0.35f, .ease = Ease::BackOut});
}

float m4g01g02_ui::CloseBookScale() { return IsWide() ? 1.8f : 1.4f; }

void m4g01g02_ui::FitScreen() {
    // Close books have scale 1.8 or 1.4, sorted ones 1.
    bool isClose = currentItem && currentItem->object().Scale().x > 1;  // not yet on its shelf
    if (isClose) currentItem->object().Scale(CloseBookScale());
}

void m4g01g02_ui::ShowHideStorm(bool show) {
    for (auto& each : particlesStorm) each->emits = show;
    Tween(ValueTo(
              *this, [this] { return sfxStorm->volume; }, [this](float volume) { sfxStorm->volume = volume; }, show),
          {.time = 1});
}

void m4g01g02_ui::ShowHideDestroyedBackground(int repairedSpots, float seconds) {
    // With two repaired spots, pictures 0 and 1 fade out and the others stay visible.
    for (int i = 0; i < int(backgroundDestroyed.size()); i++)
        Tween(FadeTo(*backgroundDestroyed[i], i >= repairedSpots), {.time = seconds});
    // Two spots give effect 1, the newest. None gives -1, so nothing is celebrated; more spots
    // than effects repeat the last one.
    int latest = std::min(repairedSpots, int(particlesRewardRepair.size())) - 1;
    if (latest < 0) return;
    particlesRewardRepair[latest]->Restart();
    cat->Play("happy");
    cat->Queue("happy");
}
