import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import {
  SecurityQuestion,
  SecurityQuestionMapper,
  SecurityUserQuestion,
  SecurityUserQuestionMapper,
} from '@/modules/security/model/security-question';
import { SessionModel } from '@/modules/session/model/session-model';
import { ShopClient } from '@/modules/session/providers/shop-client';

/** The questions by which a forgotten password is recovered. */
@Injectable({ providedIn: 'root' })
export class SecurityQuestionsService {
  private readonly shop = inject(ShopClient);

  /** One record per row, the blank row of an empty catalogue included. */
  getSecurityQuestions(): Observable<SecurityQuestion[]> {
    return this.shop.list(RESTConfig.WS_SECURITY_QUESTIONS, SecurityQuestionMapper);
  }

  /** Those of the signed-in customer, or of the `account` whose password is being recovered. */
  getUserSecurityQuestions(account?: Partial<SessionModel>): Observable<SecurityUserQuestion[]> {
    return this.shop.list<Partial<SessionModel>, SecurityUserQuestion>(
      RESTConfig.WS_USER_SECURITY_QUESTIONS,
      SecurityUserQuestionMapper,
      account,
    );
  }

  /** The one that counts: the first. Null for a customer without a question. */
  getUserQuestion(account?: Partial<SessionModel>): Observable<SecurityUserQuestion | null> {
    return this.getUserSecurityQuestions(account).pipe(
      map((questions) => questions.find(({ questionId }) => questionId !== null) ?? null),
    );
  }

  addUserSecurityQuestion(question: SecurityUserQuestion): Promise<SecurityUserQuestion> {
    return this.shop.writeRow(RESTConfig.WS_USER_SECURITY_ADD_QUESTION, SecurityUserQuestionMapper, question);
  }

  /** Changes the answer of the question that the customer has. */
  modifyUserSecurityQuestion(question: SecurityUserQuestion): Promise<SecurityUserQuestion> {
    return this.shop.writeRow(
      RESTConfig.WS_USER_SECURITY_MODIFY_QUESTION,
      SecurityUserQuestionMapper,
      question,
    );
  }

  deleteSecurityUserQuestion(question: SecurityUserQuestion): Promise<SecurityUserQuestion> {
    return this.shop.writeRow(
      RESTConfig.WS_DELETE_SECURITY_USER_QUESTION,
      SecurityUserQuestionMapper,
      question,
    );
  }
}
