/*
 * Sends the raw scores of an assessment to the backend and hands back the compared scores, or none
 * together with the outcome that tells why.
 */
#include "backend/assessments/evaluation.h"
#include "backend/transport/client.h"

template <class Summary> static Evaluated<Summary> From(const Reply<PayloadResponse<std::optional<Summary>>>& reply) {
    // An answer without a payload is held back; without any answer, OutcomeOf tells from the
    // failed reply what to do.
    if (reply && reply->payload) return {reply->payload, Outcome::Taken};
    return {{}, reply ? Outcome::HeldBack : OutcomeOf(reply)};
}

TaskOf<Evaluated<TobixMathSummaryData>> EvaluationTarnuk::EvaluateTobixMath(TobixMathEvaluationRequest scores) {
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::TobixMathEvaluationRequest(scores, "tobixmath"));
    co_return From(reply);
}

TaskOf<Evaluated<TobixDeuSummaryData>> EvaluationTarnuk::EvaluateTobixDeu(TobixDeuEvaluationRequest scores) {
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::TobixDeuEvaluationRequest(scores, "tobixdeu"));
    co_return From(reply);
}
