Console.Error.WriteLine("usage: workshop check | shot | fight | bench");
return 2;
