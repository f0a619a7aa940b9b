/*
 * Raises the notice's opacity to 1 unless the language is German; otherwise the scene's own value
 * stays.
 */
#include "app/texts/english_notifier.h"
#include "app/texts/texts.h"
#include "engine/interface/canvas.h"

COMPONENT(TxCoachingEnglishNotifier)

void TxCoachingEnglishNotifier::Started() {
    if (LocManTextManager::currentLanguageShortPrefix() != "de") Need<CanvasGroup>().Opacity(1);
}
